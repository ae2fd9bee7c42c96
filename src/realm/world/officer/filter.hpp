#pragma once
#include <string>
#include <vector>

#include "realm/world/officer/identity.hpp"

// What the player may narrow a list of officers by. As it is made, it lets everybody pass; of a list of options one
// must hold.
struct HeroFilter {
  struct Range {  // both 0: any
    double min = 0, max = 0;
    friend bool operator==(Range, Range) = default;
  };
  enum class Place { city = 1, port, town, village, pass, facility, academy, landmark };
  enum class Stay { away = 1, inCity };
  enum class Task { used = 1, free };
  enum class Office { any, civil, military, fief, none };
  enum class Marriage { any, single, married, parent };
  enum class Standing { consort = 1, inOffice, commoner, heldByOthers, jailedAtHome, heldByPlayer, pastKing };
  enum class Family { without, with };

  Id solo, culture, like, armystyle, status;
  std::vector<std::string> tag, sex;
  std::vector<Place> position;
  std::vector<Stay> out;
  std::vector<Task> action;
  Office offical = Office::any;
  std::vector<Id> skill;
  bool match_skill = false;  // he must know all of them
  std::vector<Id> personality, ambition, gift, quality;
  Marriage marriage = Marriage::any;
  std::vector<Standing> identity;
  std::vector<Origin> origin;  // every degree counts as Origin::examination
  std::vector<Family> family;  // `without` wins when both are listed
  Range armycount, honor, age, credit, control, power, intelligence, knowledge, opinion;
  Range friendly;  // his distance from his ruler

  friend bool operator==(const HeroFilter&, const HeroFilter&) = default;
};

// Those who pass, in their order.
std::vector<Hero> getHeroFilter(const std::vector<Hero>& heroes, const HeroFilter& filter);
