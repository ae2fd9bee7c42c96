#include "realm/world/army/troops.hpp"

#include "realm/affairs/computer/army_templates.hpp"
#include "realm/world/army/skills.hpp"
#include "realm/world/army/two_factions.hpp"
#include "realm/world/officer/whereabouts.hpp"

using Troops = TwoFactions;

TEST_F(Troops, AnArmyIsFoundOnlyOnceItIsStoredAndACloneNever) {
  const Hero leader = realm.officer("H1", home);
  ArmyRow row = makeArmyToFight(home);
  Army(&row).LeaderID(leader->ID);
  EXPECT_FALSE(isJoinArmy(leader));

  const Army army = addArmy(story, row);
  EXPECT_EQ(isJoinArmy(leader), army);
  ArmyRow clone = getCloneArmy(army);
  Army(&clone).Position(border->ID);
  EXPECT_EQ(story.cityArmies.of(home->ID), std::vector{army});
  EXPECT_NE(addArmy(story, clone)->ID, army->ID);

  const Army again = addArmy(story, *army);
  EXPECT_EQ(story.cityArmies.of(home->ID), std::vector{again}) << "one with the same ID is replaced";
}

TEST_F(Troops, AChangeOfMenIsSpreadOverTheUnitsThatHaveAStyle) {
  const std::pair<double, std::vector<double>> cases[] = {
      {1000, {338, 7, 338, 339, 0}}, {2.9, {5, 7, 5, 7, 0}}, {-10, {1, 7, 1, 3, 0}}, {-300, {0, 7, 0, 0, 0}}};
  for (const auto& [men, expected] : cases) {
    const Army army = raise(home, R"({"ArmyStyle": "B002,,B002,HORSE,", "ArmyCount": "5,7,5,5,0"})");
    setArmyCount2Average(army, men);
    EXPECT_EQ(units(army->ArmyCount), expected) << men;
  }
}

TEST_F(Troops, OfficersSetItsSizeAndBringTheirOwnUnits) {
  const Army army = raise(home, R"({"ArmyStyle": "B002,B002,B002,B002,", "ArmyCount": "1,2,3,4,0"})");
  const Hero lieutenant = comrade(army, "H1", R"({"ArmyCount": 20000})");
  const Hero counsellor = comrade(army, "H2");
  army.Leader().edit().ArmyCount = 8000;
  army.Leader().father("KING1"_id);
  lieutenant.father("KING1"_id);
  counsellor.army_style_building({"NONE"_id});
  army.Leader().army_style_building({"HORSE"_id});
  army.CounsellorID(counsellor->ID);

  refreshArmyCount2Hero(army);
  EXPECT_EQ(units(army->ArmyCount), (std::vector<double>{100, 2, 3, 0, 0}));
  EXPECT_EQ(army->ArmyStyle, (Slots<Id>{"HORSE"_id, "B002"_id, "B002"_id}));

  army.LieutenantID(lieutenant->ID);
  EXPECT_EQ(getMaxArmyCount(army), 8000 + 6000 + 3000);
  lieutenant.army_style_building({"HORSE"_id});
  counsellor.army_style_building({});
  refreshArmyCount2Hero(army);
  EXPECT_EQ(army->ArmyStyle, (Slots<Id>{"HORSE"_id, "HORSE"_id, "B002"_id, "B002"_id}));
  army.LeaderID({});
  EXPECT_EQ(getMaxArmyCount(army), 0);
}

TEST_F(Troops, PricesAndGoodsFollowTheStyles) {
  const Army army = raise(home, R"({"ArmyStyle": "B002,NONE,HORSE,,", "ArmyCount": "100,50,1001,0,0",
    "HurtSoldier": "10,10,9,0,0"})");
  EXPECT_EQ(getArmyPrice2(army), 20020 + 120);
  EXPECT_EQ(getHurtSoldierPrice(army), 50 + 180);
  EXPECT_EQ(getHurtSoldierFood(army), 10 + 18);
  EXPECT_EQ(getArmyResource2HurtSoldier(army).count(Id("战马")), 3);
}

TEST_F(Troops, SkillsComeFromHealthyOfficersAndTroopsAndCountTwiceInTheirFormation) {
  define(story.reference.army_skill, R"({"ID": "CHARGE", "ArmyStyle_Skill": "HORSE", "FormationID": "F3,F4"})");
  const Army army = raise(home, R"({"ArmyStyle": "HORSE,HORSE,,,", "Content": {"formation": "F4"}})");
  army.Leader().edit().extra.skill = {"OWN"_id};
  EXPECT_EQ(getArmySkill(army), (std::vector{"OWN"_id, "CHARGE"_id, "CHARGE"_id}));

  const Hero sick = comrade(army, "H1", R"({"StatusID": "S3"})");
  sick.edit().extra.skill = {"UNUSED"_id};
  army.CounsellorID(sick->ID);
  EXPECT_EQ(getArmySkill(army), std::vector{"OWN"_id});
}
