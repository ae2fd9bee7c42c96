#include "realm/world/common/achievements.hpp"

#include <gmock/gmock.h>

#include "realm/affairs/achievements/conditions.hpp"
#include "realm/affairs/achievements/evaluation.hpp"
#include "realm/affairs/achievements/rewards.hpp"
#include "realm/affairs/diplomacy/submission.hpp"
#include "realm/world/city/statistics.hpp"
#include "realm/world/common/game_rules.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/officer/clan.hpp"
#include "realm/world/officer/salary.hpp"
#include "realm/world/officer/skills.hpp"
#include "support/scenario.hpp"
#include "support/told.hpp"
#include "support/two_realms.hpp"

namespace {

using testing::ElementsAre;

class Achievements : public TwoRealms {
 protected:
  static constexpr int seasonsEnd = 200 * roundsPerYear + 11, yearsEnd = 200 * roundsPerYear + 35;

  Achievements() { initAchievementSytem(story); }
  void reckon(int round = seasonsEnd) {
    story.config->GameRound = round;
    refreshAchievement2Player(story);
  }
  double progress(const char* tier) { return getAchievement2Name(story, tier); }
  double judge(const std::string& condition) { return judgeCondition(measureFaction(han), {condition}).percent; }
  void grant(const std::string& reward) { getAchievementReward(story, {reward}); }

  const City seat = place("C1", han, R"({"People": 400000, "ArmyCount": 20000})");
  const City theirs = place("C2", chu);
  const Hero king = ruler("H1", seat, R"({"FamilyName": "刘", "Power": 60})");
  const Hero rival = ruler("H9", theirs, R"({"FamilyName": "刘"})");
};

TEST_F(Achievements, ASeasonsEndKeepsTheBestThatWasEverMeasured) {
  army("A1", king);
  han.edit().StyleID = "S7"_id;
  seat.edit().extra.city_engineering = "X116"_id;
  seat.edit().extra.food = 400000 * 2.69;
  seat.edit().LevelID = facility("C3", seat, "L501"_id, R"({"ArmyCount": 0, "People": 0})").edit().LevelID = "L10"_id;
  reckon(seasonsEnd - 1);
  EXPECT_EQ(progress("Army_1"), 0);

  reckon();
  han.edit().StyleID = "S10"_id;
  seat.People(1000);
  seat.edit().extra.food = 0;
  reckon();
  const std::pair<const char*, double> expected[] = {
      {"Army_1", 25},     {"Army_2", 8},  {"City_Population_1", 50}, {"Offical_Area_3", 100}, {"Offical_Area_4", 0},
      {"City_L10_1", 33}, {"Canal_1", 0}, {"Canal_2", 100},          {"Engineering_1", 10},   {"Granary_1", 100},
      {"Granary_2", 75}};
  for (const auto& [tier, percent] : expected) EXPECT_EQ(progress(tier), percent) << tier;
}

TEST_F(Achievements, GrowthCountsOnlyWhereTheYearBeforeWasRecorded) {
  seat.edit().extra.boom = 400000;
  reckon();
  EXPECT_EQ(progress("Market_Boom_1"), 0);

  story.config->GameRound = -roundsPerYear;
  setCityData(seat);
  seat.edit().extra.boom += 50000;
  seat.edit().Area += 300000;
  seat.People(seat->People + 60000);
  reckon(roundsPerYear + 11);  // the year 1 follows the year -1
  EXPECT_EQ(progress("Market_Boom_1"), 10);
  EXPECT_EQ(progress("Area_Add_1"), 30);
  EXPECT_EQ(progress("Citizen_1"), 2);
}

TEST_F(Achievements, AnEditEndsTheSeasonsButNotTheBestYearsNorOtherWriters) {
  setModifyData(story, 1);
  reckon();
  reckon(yearsEnd);
  setSurrender(chu, han, seat->ID);
  EXPECT_EQ(progress("Army_1"), 0);
  EXPECT_EQ(progress(bestYear::people), 400000);
  EXPECT_EQ(progress("Capitulate_1"), 100);
  EXPECT_EQ(progress("Capitulate_2"), 33);
}

TEST_F(Achievements, AGameBegunWithoutThemNeverKeepsAny) {
  story.config->rules.achievement2 = {};
  reckon();
  EXPECT_FALSE(isExist2AchievementSytem(story));
}

TEST_F(Achievements, EveryKeyOfAConditionIsScored) {
  const Hero kinsman = officer(
      "H2", seat,
      R"({"FamilyName": "曹", "Control": 50, "Power": 50, "Intelligence": 50, "Knowledge": 50, "ArmyCount": 4000, "Income": 500})");
  const Hero wife = officer("H3", seat, R"({"FamilyName": "吕", "Sex": "女"})");
  const Hero emperor = officer("H4", seat, R"({"FamilyName": "嬴", "IdentityID": "I7", "InfluenceID": ""})");
  officer("H5", theirs, R"({"FamilyName": "刘", "HealthyID": "H3"})");
  PastKing court;
  court.king_queen[0] = wife->ID;
  emperor.past_king(court);
  king.couple({wife->ID});
  joinFamily(kinsman, king->ID);
  kinsman.OfficalID({"O3"_id});
  kinsman.edit().extra.skill = {"S1"_id, "S1"_id, "S2"_id};
  kinsman.edit().extra.formation = {"F1"_id};
  ArmyRow& host = army("A1", king).edit();
  host.ArmyStyle[0] = "B015"_id;
  host.BoatStyle = Id("Boat003");
  host.extra.annihilation = 3;
  host.extra.annihilation_city = 1;
  item("T1", han);
  item("T2", chu);
  setGreatWall(story, "CC"_id);
  setAchievement2Name(story, "begun", 1);
  han.edit().StyleID = "S2"_id;
  han.edit().InfluenceName = "汉";
  han.edit().Money = han.edit().Food = 200;
  seat.edit().extra.food = 400000;

  const std::pair<std::string, double> cases[] = {
      {R"("pre_achievement": ["begun"])", 100},
      {R"("pre_achievement": ["begun", "never"], "is_S2": "HAN")", 0},
      {R"("area": ["AX"], "engineering": ["CC"])", 100},
      {R"("engineering": ["CC", "X108"])", 0},
      {R"("city": ["C1", "C404"])", 100},
      {R"("area": ["A1"], "city": ["C1"])", 50},  // only the last list bars the way
      {R"("area": ["AX"], "city": ["C2"])", 0},
      {R"("capital": ["C1"])", 100},
      {R"("capital": "C2", "own_emperor": "HAN")", 50},
      {R"("own_emperor": "")", 0},
      {R"("is_S1": ["HAN"], "is_S2": "HAN")", 50},
      {R"("influence_name": "汉", "unknown": 1)", 100},
      {R"("allegiance": ["H2", "H3", "H5", "H404"])", 75},
      {R"("allegiance_count": 4)", 25},
      {R"("power": {"H1": 120, "H2": 10, "H404": 1})", 75},
      {R"("skill": {"H2": 10})", 30},
      {R"("formation": {"H2": 10})", 10},
      {R"("offical": {"H1": "O3", "H2": "O3"})", 50},
      {R"("enemy_die": 12)", 25},
      {R"("city_siege": 10)", 10},
      {R"("ability": {"H2": 250})", 80},
      {R"("influence_die": ["CHU", "QIN", "QI"])", 67},
      {R"("hero_die": ["H5", "H9"])", 50},
      {R"("couple": {"H1": "H3", "H2": "H3", "H9": "H404"})", 50},
      {R"("hero_group": ["H2", "H9", "H404"])", 50},
      {R"("armycount": 100000)", 25},
      {R"("get_item": ["T1", "T2", "T404"])", 50},
      {R"("have_items": 5)", 20},
      {R"("army_style_count": {"B015": 10000, "B001": 1})", 25},
      {R"("amry_boat": {"Boat003": 50000})", 10},
      {R"("no_emperor": 1)", 0},
      {R"("big_family": {"刘": 4})", 50},
      {R"("family_name": {"曹": 2, "刘": 1})", 25},
      {R"("queen_familyname": "吕")", 100},
      {R"("family_income": {"曹": )" + std::to_string(4 * getTotalIncome(kinsman)) + "}", 25},
      {R"("army_familyname": {"曹": 16000})", 25},
      {R"("all_money": 100, "no_emperor": 1)", 100},  // twice enough makes up for the other
      {R"("all_food": 1000)", 20},
      {R"("people_food_day": 1000)", 10},
      {R"("all_people": 1200000)", 33},
  };
  for (const auto& [condition, percent] : cases) EXPECT_EQ(judge("{" + condition + "}"), percent) << condition;

  emperor.edit().HealthyID = HeroLife::dead;
  emperor.Position(theirs->ID);
  EXPECT_EQ(judge(R"({"capital": "C2", "no_emperor": 1, "own_emperor": ""})"), 100);
}

TEST_F(Achievements, ACampaignIsJudgedInOrderAnnouncedAndRewardedOnce) {
  const Id first("first"), second("second"), far("far"), foreign("foreign");
  const Json held{R"({"city": ["C1"]})"};
  const Json gold{R"({"influence": [{"condition": {"influence_id": ["player"]}, "effect": {"money_add": 50}}]})"};
  auto& table = story.reference.story_achievement;
  table.add({story.config->ID, chu->ID, 1, "", "", {{foreign, "", "", "", held, gold}}});
  table.add({story.config->ID,
             han->ID,
             2,
             "",
             "",
             {{first, "入关", "", "", held, gold},
              {second, "定秦", "", "", {R"({"pre_achievement": ["first"]})"}, gold},
              {far, "灭楚", "", "", {R"({"influence_die": ["CHU"]})"}, gold}}});
  han.edit().Money = chu.edit().Money = 0;
  EXPECT_FALSE(claimReward(story, first));

  reckon();
  reckon();
  EXPECT_EQ(allTold(story).size(), 2u);
  EXPECT_EQ(lastTold(story).title, "定秦");
  EXPECT_FALSE(story.config->rules.achievement2.find(far));
  EXPECT_FALSE(story.config->rules.achievement2.find(foreign));
  EXPECT_TRUE(claimReward(story, first));
  EXPECT_FALSE(claimReward(story, first));
  EXPECT_EQ(han->Money, 50);
  EXPECT_EQ(chu->Money, 0);
  EXPECT_EQ(getClaimableTiers(story).front(), second);
}

TEST_F(Achievements, RewardsReachTheOfficersThatTheyName) {
  const Hero governor = officer("H2", seat, R"({"Control": 190})"), doomed = officer("H3", seat, R"({"Credit": 0})");
  seat.LeaderID(governor->ID);
  army("A1", king);
  rival.edit().Credit = king.edit().Credit = 0;
  const double command = king.Control();

  grant(R"({"hero": [
    {"condition": {"hero_id": ["H3"]}, "effect": {"healthy_id": "H3"}},
    {"condition": {"influence_id": ["player"]}, "effect": {"credit_add": 7}},
    {"condition": {"all_city_header": 1, "all_army_header": 0}, "effect": {"control_add": 30}},
    {"condition": {"all_army_header": 1, "max_power": 60, "family_name": ["刘"]}, "effect": {"skill_add": ["S1", "S1"]}},
    {"condition": {"min_age": 31}, "effect": {"credit_add": 1000}}]})");

  EXPECT_THAT((std::array<double, 3>{king->Credit, doomed->Credit, rival->Credit}), ElementsAre(7, 0, 0));
  EXPECT_EQ(governor.Control(), 199);
  EXPECT_EQ(king.Control(), command);
  EXPECT_EQ(isHaveSkill(king, "S1"_id), 2);
  EXPECT_EQ(isHaveSkill(rival, "S1"_id), 0);
}

TEST_F(Achievements, RewardsChangeCitiesAndFactionsAndFoundPlaces) {
  const Influence qi = faction("QI"), wei = faction("WEI");
  const Item hidden = item("T1", {}, R"({"DiscoverType": 1})"), owned = item("T2", qi, R"({"DiscoverType": 0})");
  setValues(seat, 990, 100);
  setValues(theirs, 100, 100);
  const std::string reward = R"({
    "city": [{"condition": {"influence_id": ["player"], "area_id": ["AX"], "min_people": 10000},
              "effect": {"zhian_add": 40, "earth_add": 0.1234, "store_add": {"小麦": 30}}}],
    "influence": [{"effect": {"influence_name": "无"}},
                  {"condition": {"influence_id": ["HAN"]}, "effect": {"surrender": ["CHU", "HAN", "QIN"], "alliance": ["QI"],
                                                                     "attached": ["WEI"], "get_item": ["T1", "T2"]}}],
    "new_city": [{"cityid": "C1", "name": "重名"},
                 {"cityid": "C7", "name": "新丰", "influenceid": "HAN", "lookid": "L2", "people": 900, "x": 900, "y": 900}]})";
  EXPECT_EQ(describeReward(story, {reward}).at(2), "中原诸城：治安+40、地力+0.123、小麦+30");

  grant(reward);

  EXPECT_EQ(seat->ZhiAn, 999);
  EXPECT_EQ(theirs->ZhiAn, 100);
  EXPECT_EQ(seat->extra.earth, 1.123);
  EXPECT_EQ(seat->goods.store.count(Id("小麦")), 30);
  EXPECT_NE(han->InfluenceName, "无");
  EXPECT_EQ(theirs->InfluenceID, han->ID);
  EXPECT_EQ(getLeague2Influence(han, qi->ID), Tie::league);
  EXPECT_TRUE(isAttached2Influence(wei, han->ID));
  EXPECT_EQ(hidden->InfluenceID, han->ID);
  EXPECT_EQ(owned->InfluenceID, qi->ID);
  EXPECT_EQ(story.cities["C7"_id].influence(), han);
  EXPECT_EQ(story.cities.where([](City one) { return one->Name == "重名"; }).size(), 0u);
}

// A misspelt key is ignored by the rules: here it shows.
TEST(ShippedAchievements, EachTierCanBeMeasuredAndGivesSomething) {
  for (Id faction : {"Z1"_id, "Z3"_id, "Z36"_id}) {
    const auto story = newGame(faction, 1);
    const FactionMeasures measures = measureFaction(story->player());
    for (const StoryTier& tier : getStoryAchievements(*story).at(0)->content) {
      const Verdict verdict = judgeCondition(measures, tier.condition);
      EXPECT_FALSE(verdict.milestones.empty() || describeReward(*story, tier.reward).empty()) << tier.name;
      for (const Milestone& one : verdict.milestones) EXPECT_NE(one.name, "") << tier.name;
    }
    std::vector<std::string> unmeasured;
    for (const GlobalAchievementRow& achievement : story->reference.global_achievement)
      for (const AchievementTier& tier : achievement.content) {
        EXPECT_FALSE(describeReward(*story, tier.reward).empty()) << tier.id.text();
        if (!getTierMeasure(measures, tier)) unmeasured.push_back(tier.id.text());
      }
    EXPECT_THAT(unmeasured, testing::Each(testing::MatchesRegex("Wall_[234]|Hiway_[2345]|Trader_.")));
  }
}

}  // namespace
