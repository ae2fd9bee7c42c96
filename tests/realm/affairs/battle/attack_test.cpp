#include "realm/affairs/battle/attack.hpp"

#include "realm/affairs/battle/battlefield.hpp"
#include "realm/affairs/battle/learning.hpp"
#include "realm/affairs/battle/sniping.hpp"
#include "realm/affairs/battle/tactic_odds.hpp"
#include "realm/affairs/battle/tactics.hpp"
#include "realm/game/turn/running_day.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/army/combat.hpp"
#include "realm/world/army/status.hpp"
#include "realm/world/city/combat.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/turn_state.hpp"
#include "support/told.hpp"

namespace {

class Attack : public Battlefield {
 protected:
  Attack() {
    story.reference.army_skill.removeIf([](const ArmySkillRow&) { return true; });
    define(story.reference.army_skill, R"({"ID": "S1", "Name": "冲锋", "Land": 1, "Min": 10, "Damage": 20, "Max": 30,
      "Success": 0.5, "EnemyDeadSoldier": -170, "ExpBuBing": 15})");
    define(story.reference.army_skill, R"({"ID": "S18", "Land": 1, "City": 1, "isRange": 1, "Min": 1})");
    define(story.reference.army_skill, R"({"ID": "S21", "To": 1, "isRange": 1, "Land": 1, "City": 1,
      "SelfMorale": 10, "SelfDeadSoldier": 300})");
  }

  const Army army = fighter(home, plain);
  const Army enemy = fighter(enemyHome, {plain.x + 200, plain.y});
};

}  // namespace

TEST_F(Attack, ABlowLandsFirstAndIsAnsweredOnceByWhoeverCan) {
  army.edit().Experience = 1;  // which it gains before it strikes
  const double plainLoss = getAttackDamage2Army(army, enemy);
  army.edit().Experience = 0;
  doAttackAction(army, enemy);
  const MapEvent blow = story.news.events.at(0);
  EXPECT_EQ(blow.impacts.at(0).damage, std::ceil(plainLoss * (blow.isDouble ? 1.5 : 1)));
  EXPECT_EQ(blow.impacts.at(0).men, getArmyCount(enemy));
  EXPECT_EQ(blows(), (Blows{"A1 > A2", "A2 > A1"}));
  EXPECT_EQ(getInfluenceFriendly2League(han, chu->ID), 45);
  ASSERT_EQ(story.news.objBattleResult.size(), 1u);
  EXPECT_EQ(story.news.objBattleResult[0].kill, 5000 - getArmyCount(enemy));
  EXPECT_EQ(story.news.objBattleResult[0].be_kill, 5000 - getArmyCount(army));
  EXPECT_EQ(story.news.objBattleResult[0].experience, 1);

  army.edit().ArmyStyle[0] = "HORSE"_id;
  army.point({plain.x - 1, plain.y});
  doAttackAction(army, enemy);
  EXPECT_EQ(blows(), Blows{"A1 > A2"}) << "out of his reach";
  setArmyChaos(enemy);
  doAttackAction(enemy, army);
  EXPECT_EQ(blows(), Blows{});
}

TEST_F(Attack, ABlowAtACityAlsoHitsTheEnemiesAroundAndOnlyTheCityAnswers) {
  army.point(westOf(enemyBorder, 150));
  enemy.point(westOf(enemyBorder, 50));
  fighter(home, westOf(enemyBorder, 100));
  doAttackAction(army, enemyBorder);
  EXPECT_EQ(blows(), (Blows{"A1 > C3 A2", "C3 > A1"}));
  army.point(westOf(enemyBorder, getCityAttackRange2(enemyBorder) + 1));
  doAttackAction(army, enemyBorder);
  EXPECT_THAT(blows(), testing::SizeIs(1)) << "out of its reach";
}

TEST_F(Attack, TheReportCountsWhatAGarrisonHasDoneAndSuffered) {
  const double garrison = border->ArmyCount;
  enemy.point(westOf(border, 150));
  doAttackAction(enemy, border);
  ASSERT_EQ(story.news.objBattleResult.size(), 1u);
  const BattleResult& result = story.news.objBattleResult[0];
  EXPECT_EQ(result.city_id, border->ID);
  EXPECT_GT(result.kill, 0);
  EXPECT_EQ(result.kill, 5000 - getArmyCount(enemy));
  EXPECT_EQ(result.be_kill, garrison - border->ArmyCount);
}

TEST_F(Attack, AnAmbushThrowsItsPreyIntoChaosAndIsOver) {
  army.edit().ArmyType = armyType::ambush;
  army.edit().extra.army_type = armyType::battle;
  doAttackAction(army, enemy);
  EXPECT_TRUE(isChaos(enemy));
  EXPECT_EQ(army->ArmyType, armyType::battle);
}

TEST_F(Attack, TacticsComeWithHighMoraleButNeverTwiceRunning) {
  addSkill(army.Leader(), heroSkill::charge);
  setArmyChaos(enemy);
  const auto countTactics = [&](double morale) {
    int tactics = 0;
    bool wasTactic = false;
    for (int blow = 0; blow < 400; ++blow) {
      army.edit().Morale = morale;
      enemy.edit().ArmyCount[0] = 5000;
      story.turn = {};  // a night between two blows changes nothing
      doAttackAction(army, enemy);
      const bool isTactic = bool(story.news.events.back().tactic);
      EXPECT_FALSE(isTactic && wasTactic);
      tactics += wasTactic = isTactic;
    }
    return tactics;
  };
  EXPECT_EQ(countTactics(25), 0);
  EXPECT_NEAR(countTactics(100), 400 * 0.375 / 1.375, 25);
}

TEST_F(Attack, ThoseWhomATacticHasEmptiedDoNotAnswerAndAreGoneByTheMorrow) {
  define(story.reference.army_skill, R"({"ID": "S2", "Land": 1, "EnemyDeadSoldier": 100000})");
  addSkill(army.Leader(), heroSkill::assault);
  for (int blow = 0; blow < 100 && getArmyCount(enemy) > 0; ++blow) {
    army.edit().Morale = 100;
    army.edit().ArmyCount[0] = enemy.edit().ArmyCount[0] = 5000;
    blows();
    doAttackAction(army, enemy);
  }
  ASSERT_TRUE(enemy && getArmyCount(enemy) == 0);
  EXPECT_EQ(blows(), Blows{"A1 > A2"});

  for (Army idle : {army, enemy}) setArmyChaos(idle);
  enemy.edit().ArmyType = armyType::bandits;
  playRunningDays(story).finish();
  EXPECT_TRUE(army && !enemy);
  EXPECT_EQ(story.news.arrEnermyInfo.back().content, "<font color='#FFFF00'>A2</font>兵员损失殆尽，余部溃散。");
}

TEST_F(Attack, ATacticLandsByTheOfficersGiftsAndCostsWhatItsRowSays) {
  addSkill(army.Leader(), heroSkill::charge);
  army.edit().ArmyCount[0] = 10000;
  const Blow blow = setSkillDamage(army, enemy).value();
  ASSERT_EQ(blow.hits.at(0).outcome, Impact::hit);
  // 1000 x (0.7 to 0.8) x 0.6 x 0.7 x 0.1, and 170 x 70 / 170
  EXPECT_GE(blow.hits[0].damage, 100);
  EXPECT_LE(blow.hits[0].damage, 104);
  EXPECT_EQ(army.Leader()->BuBing, 15);
  EXPECT_FALSE(setSkillDamage(army, enemyBorder)) << "it does not fit a city";

  enemy.Leader().edit().baseControl = 199;
  EXPECT_EQ(setSkillDamage(army, enemy).value().hits.at(0).outcome, Impact::seenThrough);
  EXPECT_EQ(enemy.Leader()->MouLue, 50);
}

TEST_F(Attack, ATacticForShipsAloneIsUsedOnTheWater) {
  define(story.reference.army_skill, R"({"ID": "S67", "Water": 1, "City": 0, "Min": 1})");
  army.Leader().edit().extra.skill = {heroSkill::charge, "S67"_id};
  for (Army fleet : {army, enemy}) setGround(fleet.point(), terrain::water);
  for (int attack = 0; attack < 20; ++attack) ASSERT_TRUE(setSkillDamage(army, enemy));
}

TEST_F(Attack, WideTacticsReachAllEnemiesAroundTheTargetOrAllFriendsInRange) {
  const Army behind = fighter(enemyHome, {plain.x + 500, plain.y});
  const Army tooFar = fighter(enemyHome, {plain.x + 501, plain.y});
  const Army comrade = fighter(home, {plain.x, plain.y + 200}, R"({"HurtSoldier": "120,0,0,0,0"})");
  army.Leader().edit().extra.skill = {heroSkill::confusion};
  setSkillDamage(army, enemy);
  EXPECT_TRUE(isChaos(enemy) && isChaos(behind));
  EXPECT_FALSE(isChaos(tooFar) || isChaos(comrade));

  army.Leader().edit().extra.skill = {heroSkill::rally};
  const Blow help = setSkillDamage(army, enemy).value();
  ASSERT_EQ(help.hits.size(), 2u);
  EXPECT_EQ(help.hits[1].damage, -120);
  EXPECT_EQ(comrade->Status, armyStatus::encouraged);

  const Hero commander = realm.officer("G", enemyBorder);
  commander.edit().extra.skill = {heroSkill::charge, heroSkill::confusion};
  army.point(westOf(enemyBorder, 100));
  EXPECT_EQ(setSkillDamage(enemyBorder, army).value().tactic->ID, heroSkill::confusion);
  commander.edit().StatusID = HeroStatus::hurt;
  EXPECT_FALSE(setSkillDamage(enemyBorder, army));
}

TEST_F(Attack, ASniperWoundsByHowFarHeOutmatchesHisMark) {
  const Hero mark = enemy.Leader(), son = realm.officer("SON", enemyHome);
  son.father(mark->ID);
  enemy.edit().ArmyCount[0] = 0;
  army.edit().Morale = 51;  // with his strength of 70, an aim of 100
  const std::pair<double, Id> cases[] = {
      {100, HeroStatus::normal}, {99, HeroStatus::hurt}, {49, HeroStatus::badlyHurt}, {24, HeroStatus::dying}};
  for (const auto& [power, status] : cases) {
    EXPECT_FALSE(isEnermyInfluence(son, han->ID));
    mark.edit().StatusID = HeroStatus::normal;
    mark.edit().basePower = power;
    snipeAtOfficer({.by = army, .hits = {{enemy}}});
    EXPECT_EQ(mark->StatusID, status) << power;
  }
  EXPECT_TRUE(isEnermyInfluence(son, han->ID));
  EXPECT_EQ(story.news.arrPlayerInfo.size(), 3u) << "a miss is no news";
  EXPECT_EQ(story.news.arrPlayerInfo.back().content, "【Z2】张L2受到【Z1】A1的射击，已经不省人事，伤重弥留。");
}

TEST_F(Attack, OfficersRiseInATacticByUseAndFallWhenItIsSeenThrough) {
  const Hero leader = army.Leader();
  const Blow blow{army, story.reference.army_skill.find(heroSkill::charge)};
  leader.edit().extra.skill.assign(3, heroSkill::charge);
  learnFromTactic(blow, {enemy, Impact::seenThrough});
  EXPECT_EQ(isHaveSkill(leader, heroSkill::charge), 2);

  for (int use = 2; use <= 15; ++use) learnFromTactic(blow, {enemy, Impact::hit, 10});
  EXPECT_EQ(isHaveSkill(leader, heroSkill::charge), 2);
  for (int use = 16; use <= 26; ++use) learnFromTactic(blow, {enemy, Impact::hit, 10});
  EXPECT_EQ(story.news.arrPlayerInfo.back().content, "张L1在战斗中用【冲锋】攻击【A2】成功，使其等级达到【熟练】");
}
