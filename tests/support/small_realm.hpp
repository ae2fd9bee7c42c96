#pragma once
#include <string_view>

#include "store/story.hpp"

// A realm made by hand, over the shipped reference tables: for tests that want to know every record in it.
//
//   SmallRealm realm;
//   const Influence han = realm.faction("Z1");
//   const City capital = realm.city("C1", han, R"({"People": 50000, "DefaultLeaderIcon": {"money": 900}})");
//   const Hero ruler = realm.ruler("H1", capital);
//
// The last argument names columns that differ from the defaults of small_realm.cpp; an unknown column throws. The realm
// begins in the first round of the year 200, on an open map of 100 by 100 cells, and nobody is played.
class SmallRealm {
 public:
  SmallRealm();

  Influence faction(std::string_view id, std::string_view columns = "");
  // The same, and it is the one that is played.
  Influence player(std::string_view id, std::string_view columns = "");
  // Each new city lies 640 points east of the last.
  City city(std::string_view id, Influence lord = {}, std::string_view columns = "");
  // A place of that look, attached to a city.
  City facility(std::string_view id, City parent, Id look, std::string_view columns = "");
  // A man of thirty: an official of the city's lord, or a commoner when it has none.
  Hero officer(std::string_view id, City home, std::string_view columns = "");
  // An officer who rules the city's faction.
  Hero ruler(std::string_view id, City home, std::string_view columns = "");
  // 5,000 infantry in the leader's city.
  Army army(std::string_view id, Hero leader, std::string_view columns = "");
  Item item(std::string_view id, Influence owner, std::string_view columns = "");

  StoryInfo story;
};
