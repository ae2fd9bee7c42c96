#include "realm/world/army/combat.hpp"

#include "realm/affairs/battle/learning.hpp"
#include "realm/affairs/battle/merit.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/army/equipment.hpp"
#include "realm/world/army/reach.hpp"
#include "realm/world/army/two_factions.hpp"
#include "realm/world/city/combat.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/codes.hpp"
#include "store/factions.hpp"

using Combat = TwoFactions;

TEST_F(Combat, EveryFactorEntersTheSixValues) {
  define(story.reference.army_formation, R"({"ID": "F1", "Attack": 6, "CityAttack": 4, "Defense": 10})");
  define(story.reference.hero_solo,
         R"({"SoloID": "FIGURE", "Attack": 1.1, "CityAttack": 1.2, "NavyAttack": 0.9, "Defense": 1.3})");
  define(story.reference.city_speciality, R"({"Name": "ARMS", "Effect": {"army": {"attack": "1.1"}}})");
  define(story.reference.army_badge,
         R"({"ID": "H1", "Effect": {"army": {"attack": 1.1, "cityattack": 1.5, "navyattack": 2, "defense": 1.25}}})");
  const Hero leader = realm.officer("H1", home, R"({"Control": 90, "Power": 80, "SoloID": "FIGURE",
    "BuBing": 10000, "QiBing": 20000, "ShuiBing": 30000, "GongCheng": 40000})");
  leader.edit().extra.formation = {"F1"_id, "F1"_id};
  realm.officer("H2", home, R"({"Power": 60, "QiBing": 4000, "ShuiBing": 2000})");
  realm.officer("H3", home, R"({"Intelligence": 50, "BuBing": 6000, "GongCheng": 8000})");
  const Army army = realm.army("A1", leader, R"({"LieutenantID": "H2", "CounsellorID": "H3", "Experience": 300,
    "ArmyStyle": "B002,HORSE,HORSE,,", "ArmyCount": "400,0,10000,0,0", "Content": {"formation": "F1", "kills": 5000,
    "annihilation": 2, "annihilation_city": 3, "annihilation_navy": 7, "army_equipment": ["ARMS", "NONE"],
    "army_badge": ["H1"]}})");
  story.updateRound(9);

  EXPECT_EQ(getLandAttack(army), 1242381);
  EXPECT_EQ(getCityAttack(army), 867418);
  EXPECT_EQ(getCityAttack2Navy(army), 966256);
  EXPECT_EQ(getNavyAttack(army), 53604);
  EXPECT_EQ(getFightDefense(army), 48148);
  setGround(army.point(), terrain::water);
  EXPECT_EQ(getFightDefense(army), 36216);
}

TEST_F(Combat, ABlowOnAnArmy) {
  // Without officers or formation: 20,000 x 0.801 x 0.5 x 0.5 is an attack of 4,005 (or a hair more), and
  // 100 men defend with 250 x 1.81, which makes 453.
  const Army ours = field(home, {100, 100});
  const Army theirs = field(enemyHome, {200, 100}, R"({"ArmyCount": "100,0,0,0,0"})");
  const Hero leader = ours.Leader();
  ours.LeaderID({});
  theirs.LeaderID({});
  story.config->rules.ai_level = 1;
  EXPECT_EQ(getAttackDamage2Army(ours, theirs), 100) << "never more than there are";

  theirs.edit().ArmyCount[armySlot::spare] = 9000;  // men without a style add nothing to the defence
  EXPECT_EQ(getAttackDamage2Army(ours, theirs), 89 + 100);
  const double answer = getAttackDamage2Army(theirs, ours);
  story.config->rules.ai_level = 5;
  EXPECT_EQ(getAttackDamage2Army(ours, theirs), 213 + 100);
  EXPECT_EQ(getAttackDamage2Army(theirs, ours), answer) << "the level is for the player alone";
  theirs.edit().extra.army_food = 1;
  EXPECT_EQ(getAttackDamage2Army(ours, theirs), 142 + 100);
  setGround(ours.point(), terrain::water);
  EXPECT_EQ(getAttackDamage2Army(ours, theirs), 47 + 100);

  ours.LeaderID(leader->ID);
  const double plain = getAttackDamage2Army(ours, theirs);
  addEnermyInfluence(leader, chu->ID);
  EXPECT_NEAR(getAttackDamage2Army(ours, theirs), plain * 1.2, 1.2);
  EXPECT_EQ(getAttackDamage2Army(ours, {}), 0);
}

TEST_F(Combat, APassIsDefendedByItsCityToo) {
  const Army army = field(home, {100, 100});
  enemyBorder.ArmyCount(0);
  EXPECT_EQ(getAttackDamage2City(army, enemyBorder), 0);
  enemyBorder.edit().extra.pass_main = enemyHome->ID;
  EXPECT_EQ(getAttackDamage2City(army, enemyBorder),
            std::ceil(getCityAttack(army) * 1.5 / (getCityDefense(enemyBorder, 10000) + 1) + 75));
}

TEST_F(Combat, FightingBringsExperiencePracticeAndMerit) {
  const Army army = field(home, {100, 100}, R"({"ArmyStyle": "B002,HORSE,B002,,", "ArmyCount": "999,4001,1000,0,0"})");
  const Hero leader = army.Leader();
  const Hero lieutenant = comrade(army, "H1");
  army.LieutenantID(lieutenant->ID);
  EXPECT_EQ(addArmyExp(army), 2);
  addArmyAttackExp(army);
  setGround(army.point(), terrain::water);
  addArmyAttackExp(army);
  const auto practice = [](Hero hero) { return std::vector<double>{hero->BuBing, hero->QiBing, hero->ShuiBing}; };
  EXPECT_EQ(practice(leader), (std::vector<double>{1, 4, 6}));
  EXPECT_EQ(practice(lieutenant), (std::vector<double>{0, 2, 3}));

  setArmyKillToCredit(army, 901);
  setArmyDeathToCredit(army, 1);
  EXPECT_EQ(leader->Credit, 9);
  EXPECT_EQ(lieutenant->Credit, 3);
}

TEST_F(Combat, SpeedIsThatOfTheSlowestMannedUnitOrOfTheBoat) {
  define(story.reference.army_formation, R"({"ID": "F1", "Speed": 9.5})");
  define(story.reference.hero_solo, R"({"SoloID": "FIGURE", "Speed": 30})");
  struct Case {
    const char* columns;
    char ground;
    std::size_t marchingLevel;
    double speed;
  };
  const Case cases[] = {{R"({"ArmyStyle": "B002,HORSE,,,", "ArmyCount": "1,9,0,0,0"})", terrain::land, 0, 20},
                        {R"({"ArmyStyle": "B002,HORSE,,,", "ArmyCount": "0,9,0,0,0"})", terrain::road, 0, 30},
                        {R"({"Content": {"formation": "F1"}})", terrain::land, 4, 35},
                        {"", terrain::rough, 0, 40},
                        {"", terrain::water, 0, 50},
                        {R"({"BoatStyle": ""})", terrain::water, 0, 0},
                        {R"({"ArmyType": "T15"})", terrain::land, 0, 30},
                        {R"({"ArmyType": "T15"})", terrain::rough, 4, 90}};
  for (const Case& one : cases) {
    const Army army = field(home, {100, 100}, one.columns);
    HeroRow& leader = army.Leader().edit();
    leader.SoloID = "FIGURE"_id;
    leader.extra.personality = "P3"_id;
    leader.extra.skill.assign(one.marchingLevel, heroSkill::speed);
    setGround(army.point(), one.ground);
    EXPECT_EQ(getArmySpeed(army), one.speed) << one.columns << one.ground;
  }
  EXPECT_EQ(getArmyAttackRange2(raise(home, cases[0].columns)), 250);
}

TEST_F(Combat, WhomAnArmyMayAttack) {
  const Influence qi = realm.faction("Z3");
  getInfluenceLeague(story, han->ID, qi->ID).edit().isLeague = 1;
  const City allied = realm.city("C5", qi);
  const City free = realm.city("C6");
  const Army ours = raise(home);
  const Army bandits = raise(free, R"({"ArmyType": "T12"})");

  struct Case {
    City city;
    bool byOurs, byBandits;
  };
  for (const Case& one : {Case{home, false, true},
                          {allied, false, true},
                          {enemyHome, true, true},
                          {free, true, true},
                          {realm.city("TOWN", chu, R"({"LookID": "L9"})"), false, false},
                          {realm.facility("FARM", enemyHome, "L24"_id), false, false},
                          {realm.facility("POST", enemyHome, "L77"_id), true, true}}) {
    EXPECT_EQ(isAttackEnabled2City(ours, one.city), one.byOurs) << one.city->ID.text();
    EXPECT_EQ(isAttackEnabled2City(bandits, one.city), one.byBandits) << one.city->ID.text();
  }
  EXPECT_TRUE(isAttackEnabled2Army(ours, raise(enemyHome)));
  EXPECT_TRUE(isAttackEnabled2Army(ours, bandits));
  EXPECT_FALSE(isAttackEnabled2Army(ours, raise(allied)));
  EXPECT_FALSE(isAttackEnabled2Army(bandits, ours));
  EXPECT_FALSE(isAttackEnabled2Army(raise(enemyHome, R"({"ArmyType": "T12"})"), bandits));
}

TEST_F(Combat, BadgeScores) {
  const Army army = raise(home, R"({"Experience": 2500, "Morale": 81, "HurtSoldier": "400,0,0,0,0",
    "ArmyStyle": "B047,,,,", "Content": {"kills": 9000, "deaths": 200, "annihilation": 4, "annihilation_city": 3,
    "captive": 1600, "annihilation_navy": 2}})");
  story.updateRound(9);
  std::vector<double> scores;
  for (int badge = 1; badge <= 14; ++badge) scores.push_back(getScore2Badge(army, Id("H" + std::to_string(badge))));
  EXPECT_EQ(scores, (std::vector<double>{49, 26, 41, 26, 26, 16, 16, 28, 47, 20, 31, 39, 15, 0}));

  army.edit().ArmyStyle[0] = standardArmyStyle;
  EXPECT_EQ(getScore2Badge(army, "H3"_id), 0);
  army.edit().extra.deaths = 1e7;
  EXPECT_EQ(getScore2Badge(army, "H2"_id), 0);
}
