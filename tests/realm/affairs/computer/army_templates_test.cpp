#include "realm/affairs/computer/army_templates.hpp"

#include "base/lists.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/army/two_factions.hpp"

using ArmyTemplates = TwoFactions;

TEST_F(ArmyTemplates, TheCitysArtsGiveMoraleAndExperience) {
  struct Case {
    ArmyRow (*make)(City);
    double arts, morale, experience;
  };
  for (const Case& one : {Case{makeArmyToFight, 500, 90, 100},
                          {makeArmyToThief, 1, 51, 1},
                          {makeArmyToBuild, 1, 50, 0},
                          {makeArmyToBusiness, 999, 100, 0}}) {
    CityRow& city = home.edit();
    city.JunShi = city.WuQi = city.ZongJiao = city.MinZhong = one.arts;
    const ArmyRow army = one.make(home);
    EXPECT_EQ(army.Morale, one.morale);
    EXPECT_EQ(army.Experience, one.experience);
    EXPECT_EQ(army.InfluenceID, one.make == makeArmyToThief ? Id() : han->ID);
  }
}

TEST_F(ArmyTemplates, TheComputerTakesTheBestTroopsAndTheDearestBoatBelowItsSeamanship) {
  story.reference.army_boat.removeIf([](const BoatRow& boat) { return boat.ID != Id("Boat001"); });
  for (const char* boat : {R"({"ID": "BARGE", "Price": "600"})", R"({"ID": "TOWER", "Price": "1200"})"})
    define(story.reference.army_boat, boat);
  enemyHome.edit().SpecialArmy = "HORSE"_id;
  ArmyRow row = makeArmyToFight(enemyHome);
  const Army army(&row);
  army.LeaderID(realm.officer("H1", enemyHome, R"({"ShuiBing": 100})")->ID);

  ASSERT_TRUE(autoSetUpArmy(enemyHome, army, 3000, Campaign::siege, true));
  EXPECT_EQ(row.ArmyStyle[armySlot::main], standardArmyStyle);
  ASSERT_TRUE(autoSetUpArmy(enemyHome, army, 1000, Campaign::field, true));
  EXPECT_EQ(row.ArmyStyle[armySlot::main], "HORSE"_id);
  EXPECT_EQ(units(row.ArmyCount), (std::vector<double>{100, 0, 4000, 0, 0}));
  EXPECT_EQ(row.BoatStyle, "BARGE"_id);
  EXPECT_TRUE(isOneOf(row.extra.formation, {"F4"_id, "F10"_id, "F3"_id, "F9"_id}));

  enemyHome.edit().ArmyStyle.clear();
  EXPECT_FALSE(autoSetUpArmy(enemyHome, army, 1000, Campaign::field, true));
  EXPECT_EQ(getArmyCount(army), 4100);
}

TEST_F(ArmyTemplates, ThePlayerMustAffordTheIncrease) {
  const Army army = raise(home, R"({"ArmyStyle": ",,B002,,", "ArmyCount": "0,0,9000,0,0"})");
  han.edit().Money = 5000;
  EXPECT_TRUE(autoSetUpArmy(home, army, 1000, Campaign::field));
  EXPECT_FALSE(autoSetUpArmy(home, army, 1001, Campaign::field));
  EXPECT_EQ(han->Money, 5000);
}
