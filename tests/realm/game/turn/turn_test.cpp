#include "realm/game/turn/turn.hpp"

#include <gmock/gmock.h>

#include "realm/affairs/actions/field_contracts.hpp"
#include "realm/affairs/events/threats.hpp"
#include "realm/affairs/governing/calamities.hpp"
#include "realm/game/turn/before_phase.hpp"
#include "realm/game/turn/unattended.hpp"
#include "realm/world/army/orders.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/harvest.hpp"
#include "realm/world/common/achievements.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/common/game_rules.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/officer/duellist.hpp"
#include "store/actions.hpp"
#include "store/history.hpp"
#include "store/json_rows.hpp"
#include "store/news.hpp"
#include "store/turn_state.hpp"
#include "support/small_realm.hpp"

namespace {

struct Turn : testing::Test, SmallRealm {
  const Influence han = player("Z1", R"({"Food": 90000000})"), chu = faction("Z2");
  const City home = city("C1", han), hostile = city("C2", chu);
  const Hero lord = ruler("H1", home), rival = ruler("H2", hostile);
};

TEST_F(Turn, ShowsTenDaysAndThenMovesTheCalendar) {
  initAchievementSytem(story);
  const int before = story.round();
  std::vector<int> days;
  for (Steps turn = playTurn(story); turn.next();) {
    if (turn.pause() != look || story.turn.nActionDays == 0) continue;
    EXPECT_TRUE(story.turn.running);
    EXPECT_EQ(story.round(), before);
    EXPECT_EQ(turn.text(), "");
    if (days.empty() || days.back() != story.turn.nActionDays) days.push_back(story.turn.nActionDays);
  }
  EXPECT_THAT(days, testing::ElementsAre(1, 2, 3, 4, 5, 6, 7, 8, 9, 10));
  EXPECT_EQ(story.round(), before + 1);
  EXPECT_FALSE(story.turn.running);
  EXPECT_EQ(getAchievement2Name(story, "Peace_Day_1"), 10);
}

TEST_F(Turn, ATiredDuellistRecoversButWhoNeverFightsStaysAtHome) {
  const Hero scholar = officer("H3", home), tired = officer("H4", home), beaten = officer("H5", home);
  scholar.edit().extra.solo_blood = 0;
  tired.edit().extra.solo_blood = 700;
  beaten.edit().extra.solo_blood = beatenDown;
  EXPECT_FALSE(getProperty2Solo(beaten, 100));
  playUnattended(story);
  EXPECT_FALSE(getProperty2Solo(scholar, 100));
  for (Hero rested : {tired, beaten}) EXPECT_GT(getProperty2Solo(rested, 100).value().blood, 2000);
}

TEST_F(Turn, TheAfterPhaseKeepsItsRecordsByTheNewRound) {
  story.updateRound(roundsPerYear - 3);
  playUnattended(story);
  EXPECT_EQ(story.realmMaps.size(), 0u);
  EXPECT_FALSE(getPlayerAchievementByRound(story, 200));
  playUnattended(story);
  EXPECT_EQ(story.realmMaps.size(), 1u);
  EXPECT_TRUE(getPlayerAchievementByRound(story, 200));
}

TEST_F(Turn, TheComputerSellsOutItsGoodsWhenTheYearsLastRoundIsPlayed) {
  const Id silk("丝绸");
  for (City city : {home, hostile}) setCitySpeciality2Name(city, silk, 500);
  story.updateRound(roundsPerYear - 2);
  playUnattended(story);
  EXPECT_GT(getCitySpecialityCount2Name(hostile, silk), 0);
  playUnattended(story);
  EXPECT_EQ(getCitySpecialityCount2Name(hostile, silk), 0);
  EXPECT_EQ(getCitySpecialityCount2Name(home, silk), 500);
}

TEST_F(Turn, JanuaryHarvestsWhatLastYearsCalendarAndFarmersHaveTilled) {
  han.edit().FarmLandSystem = "U1"_id;
  han.edit().extra.calendar_effect = 1;
  home.People(100000);
  home.edit().extra.employ_fields = 30000;
  FieldContract contract{.influence = han->ID};
  contract.citys[home->ID] = {};
  addAction(story, actionStyle::hiredFarmers, daysPerRound, encode(contract));
  story.updateRound(roundsPerYear - 1);
  const double levy = getCityPerFood2(home);
  playUnattended(story);
  EXPECT_NEAR(getBookedFood(story, foodAccount::tax), levy, levy / 20);
  EXPECT_GT(getBookedFood(story, foodAccount::field2Employ), 0);
  EXPECT_EQ(home->extra.employ_fields, 0);
  EXPECT_EQ(han->extra.calendar_effect, -1);
}

TEST_F(Turn, AnAttackEndsThePeaceButNotWhatItHasAchieved) {
  initAchievementSytem(story);
  for (Steps turn = playTurn(story); turn.next();)
    if (story.turn.nActionDays == 8 && han->extra.city_peace_days == 7) han.edit().extra.city_beattacked = 1;
  EXPECT_EQ(han->extra.city_peace_days, 2);
  EXPECT_EQ(chu->extra.city_peace_days, 10);
  EXPECT_EQ(getAchievement2Name(story, "Peace_Day_1"), 7);
}

TEST_F(Turn, AThreatShowsTheAttackerAndOnlyAThreatenedCityStaysAtWar) {
  const Army raiders =
      army("A1", rival, R"({"isOut": 1, "Position": "", "ArmyX": 900, "ArmyY": 700, "AttackCity": "C1"})");
  const Army besiegers = army("A2", lord, R"({"isOut": 1, "Position": "", "AttackCity": "C2"})");
  home.edit().EventID = hostile.edit().EventID = cityEvent::war;
  getBeAttackedList(story);
  calmCities(story);
  ASSERT_EQ(story.news.arrBeAttackedInfo.size(), 1u);
  EXPECT_EQ(story.news.arrBeAttackedInfo[0].point, raiders.point());
  for (City besieged : {home, hostile}) EXPECT_EQ(besieged->EventID, cityEvent::war);
  clearArmyAction(besiegers);
  calmCities(story);
  EXPECT_EQ(hostile->EventID, cityEvent::calm);
}

TEST_F(Turn, OnlyWhoMayStayInACityOutlastsTheDay) {
  const Army caravan = army("A1", officer("H3", home), R"({"ArmyType": "T2"})");
  const Army explorers = army("A2", officer("H4", home), R"({"ArmyType": "T3"})");
  const Army spent = army("A3", officer("H5", home), R"({"ArmyCount": "0,0,0,0,0", "isOut": 1, "Position": ""})");
  playUnattended(story);
  EXPECT_TRUE(caravan);
  EXPECT_FALSE(explorers);
  EXPECT_FALSE(spent);
}

TEST_F(Turn, AStandingOrderFillsTheArmyFromTheGarrisonAndSendsItOut) {
  EXPECT_EQ(addRow(story.reference.army_style, R"({"ID": "B002"})"), "");
  EXPECT_EQ(addRow(story.reference.army_style, R"({"ID": "SIEGE", "CityAttack": 99})"), "");
  home.edit().ArmyStyle = {"B002"_id, "SIEGE"_id};
  const double guard = getHomeGuard(home);
  home.ArmyCount(guard + 1200);
  const Army van =
      army("A1", lord, R"({"ArmyStyle": "B002,,B002,,", "ArmyCount": "0,0,0,0,0", "HurtSoldier": "0,0,300,0,0",
                                        "Content": {"attack_target_city": "C2"}})");
  setInfluenceLeague(han, chu->ID, 0, Tie::league, 36);
  dealArmyAffair(story).finish();
  EXPECT_EQ(van->isOut, 0) << "against an ally";
  declareEnmity(han, chu->ID);
  dealArmyAffair(story).finish();
  EXPECT_EQ(van->isOut, 1);
  EXPECT_EQ(van->AttackCity, hostile->ID);
  EXPECT_EQ(getArmyCount(van), 1500);
  EXPECT_EQ(van->ArmyStyle[2], "B002"_id) << "the kind that it was";
  EXPECT_EQ(home->ArmyCount, guard);
  EXPECT_EQ(getHurtSoldier(van), 0);
}

TEST_F(Turn, LocustsSpareWhoHasHadThem) {
  story.updateRound(3 * roundsPerMonth);
  const City recovering = city("C3", han);
  home.edit().NearCity = {hostile->ID, recovering->ID};
  home.edit().EventID = recovering.edit().EventID = cityEvent::locusts;
  endCityEvent(recovering);
  for (int tries = 0; tries < 100; ++tries) spreadCalamity(home);
  EXPECT_THAT(story.turn.objCityStatus, testing::ElementsAre(testing::Pair(hostile->ID, cityEvent::locusts)));
}

TEST_F(Turn, ANewGameIsStockedAndALoadedOneLeftAlone) {
  prepareGame(story, false);
  EXPECT_EQ(getGameRounds(story), 72);
  EXPECT_EQ(home->extra.food, 0);
  EXPECT_FALSE(hostile.Leader());
  prepareGame(story, true);
  EXPECT_TRUE(isExist2AchievementSytem(story));
  EXPECT_EQ(hostile.Leader()->InfluenceID, chu->ID);
  EXPECT_FALSE(home.Leader());
  EXPECT_EQ(getGameRounds(story), 0);
  EXPECT_EQ(home->extra.food, 2 * home->People);
  EXPECT_EQ(home->goods.speciality.count(Id("米酒")), 50);
  EXPECT_EQ(hostile->extra.food, 0);
}

TEST_F(Turn, TheFirstYearHasNoPlanToBeJudged) {
  const auto& verdicts = han->extra.annual_target_record;
  story.updateRound(roundsPerYear - 2);
  prepareGame(story, true);
  for (int round = 0; round < 2; ++round) playUnattended(story);
  EXPECT_TRUE(verdicts.empty());
  story.updateRound(roundsPerYear - 2);
  playUnattended(story);
  EXPECT_EQ(verdicts.size(), 1u);
}

TEST_F(Turn, ImportedOfficersFindTheirKinAgain) {
  const Hero father = officer("H3", home, R"({"PhotoPath": {"new_id": "X1"}})");
  const Hero son = officer("H4", home, R"({"PhotoPath": {"father": "X1", "sworn_brother": ["X1", "H1"]}})");
  prepareGame(story, true);
  EXPECT_EQ(son.Father(), father);
  EXPECT_THAT(son->extra.sworn_brother, testing::ElementsAre(lord->ID, father->ID));
  EXPECT_FALSE(father->extra.new_id);
}

}  // namespace
