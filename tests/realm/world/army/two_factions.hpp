#pragma once
#include <gtest/gtest.h>

#include "realm/affairs/soldiering/departure.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/ways/grid.hpp"
#include "store/json_rows.hpp"
#include "support/small_realm.hpp"

// The player's faction and one of the computer, two cities each in a row from west to east, 640 points apart,
// and troops of round numbers.
class TwoFactions : public testing::Test {
 protected:
  TwoFactions() {
    define(story.reference.army_style, R"({"ID": "B002", "Type": "T1", "Price": 5, "Food": 1, "Speed": 40,
      "AttackRange": 2, "Attack": 4, "CityAttack": 8, "NavyAttack": 0.5, "Defense": 20, "Blood": 100, "Hurt": 0.5})");
    define(story.reference.army_style, R"({"ID": "HORSE", "Type": "T2", "Price": 20, "Food": 2, "Speed": 60,
      "AttackRange": 3, "Attack": 8, "CityAttack": 4, "NavyAttack": 0.2, "Defense": 30, "Blood": 100, "Hurt": 0.5,
      "Resource": {"战马": 0.25}})");
    define(story.reference.army_boat, R"({"ID": "Boat001", "Price": "120.7", "Speed": 100, "Attack": 3,
      "CityAttack": 20, "Defense": 5})");
    define(story.reference.army_type, R"({"ID": "T1", "Price": 3000})");
    realm.ruler("KING1", home);
    realm.ruler("KING2", enemyHome);
  }

  static void define(AnyTable& table, std::string_view row) { EXPECT_EQ(addRow(table, row), ""); }

  // 5,000 foot under a new officer of that city.
  Army raise(City city, std::string_view columns = "") {
    const std::string number = std::to_string(++raised);
    return realm.army("A" + number, realm.officer("L" + number, city), columns);
  }
  // The same, out on the map.
  Army field(City city, MapPoint point, std::string_view columns = "") {
    const Army army = raise(city, columns);
    army.edit().isOut = 1;
    army.Position({});
    army.Leader().Position({});
    army.point(point);
    return army;
  }
  // A new officer of its faction who is where the army is.
  Hero comrade(Army army, std::string_view id, std::string_view columns = "") {
    const Hero hero = realm.officer(id, story.cities[army->FromCity], columns);
    hero.Position(army->Position);
    return hero;
  }
  void setGround(MapPoint point, char code) { changeMapMatrix(story, getMoveIndex(story, point), code); }
  // Nothing gets from the cell of this point to any other.
  void wallIn(MapPoint point) {
    for (double x : {-64, 0, 64})
      for (double y : {-64, 0, 64})
        if (x != 0 || y != 0) setGround({point.x + x, point.y + y}, terrain::blocked);
  }

  SmallRealm realm;
  StoryInfo& story = realm.story;
  const Influence han = realm.player("Z1");
  const Influence chu = realm.faction("Z2");
  const City home = realm.city("C1", han);
  const City border = realm.city("C2", han);
  const City enemyBorder = realm.city("C3", chu);
  const City enemyHome = realm.city("C4", chu);

 private:
  int raised = 0;
};

// The men, or the wounded, of the five units as plain numbers.
inline std::vector<double> units(const Slots<Count>& men) { return {men.begin(), men.end()}; }
