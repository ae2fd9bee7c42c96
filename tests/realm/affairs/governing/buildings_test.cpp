#include "realm/affairs/governing/buildings.hpp"

#include "realm/affairs/governing/plots.hpp"
#include "realm/affairs/treasury/income.hpp"
#include "realm/game/turn/unattended.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/statistics.hpp"
#include "realm/world/city/troop_kinds.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/goods/stocks.hpp"
#include "store/check.hpp"
#include "support/officer_fixture.hpp"
#include "support/scenario.hpp"

using testing::Contains;
using testing::ElementsAre;
using testing::Not;

namespace {

struct CityBuildings : OfficerFixture {
  static constexpr Id forge = "L9001"_id, tower = "L9002"_id, site = "L73"_id;
  const Id timber{"木材"}, sword{"长剑"};

  CityBuildings() {
    CityLookRow look{.ID = forge, .Level = "铁坊"};
    look.Content.people = 100000;
    look.Content.city_level = "L5"_id;
    look.Content.condition.money = 30000;
    look.Content.condition.resource.add(timber, 40);
    look.Content.condition.callup = site;
    look.Content.effect.speciality = {sword};
    look.Content.effect.army_style_add = {"B003"_id};
    story.reference.city_look.add(look);
    look.ID = tower;
    look.Content.city_level = "L9"_id;
    look.Content.condition.city_id = abroad->ID;
    story.reference.city_look.add(look);
    setCitySpeciality2Name(capital, timber, 100);
    setCityData(capital);
  }
};

TEST_F(CityBuildings, TakeTheirPriceOnceAndBringTheirEffects) {
  const City building = buildInCity(capital, forge);
  ASSERT_TRUE(building);
  EXPECT_EQ(isAttachedCity(building), capital);
  EXPECT_EQ(building.influence(), han);
  EXPECT_EQ(building->People, 1317);
  EXPECT_THAT(building->extra.city_speciality, ElementsAre(sword));
  EXPECT_TRUE(isHaveArmyStyle(capital, "B003"_id));
  EXPECT_FALSE(buildInCity(capital, forge));
  EXPECT_EQ(han->Money, 70000);
  EXPECT_EQ(capital->extra.money, 30000);
  EXPECT_EQ(getCityData2Value(capital, story.date().year(), &CityYear::bm), 30000);
  EXPECT_EQ(getCitySpecialityCount2Name(capital, timber), 60);
}

TEST_F(CityBuildings, CostTheWagesThatWereForetold) {
  const Id granary = "L116"_id;
  const double foretold = getWagesToCome(capital, {granary});
  EXPECT_GT(foretold, 0);
  EXPECT_EQ(getExpectedWages(raiseBuilding(capital, granary)), foretold);
}

TEST_F(CityBuildings, AreRefusedForTheFirstThingThatLacks) {
  const std::pair<std::function<void()>, const char*> lacks[] = {
      {[&] { setCitySpeciality2Name(capital, timber, -61); }, "木材资源不足。"},
      {[&] { capital.edit().LevelID = "L4"_id; }, "主城等级不足。"},
      {[&] { capital.People(99999); }, "主城人口不足。"},
      {[&] { han.edit().Money = 29999; }, "金钱不足。"}};
  for (const auto& [spoil, refusal] : lacks) {
    spoil();
    const std::string before = checksum(story);
    EXPECT_EQ(whyNotBuild(capital, forge), refusal);
    EXPECT_FALSE(buildInCity(capital, forge));
    EXPECT_EQ(checksum(story), before);
  }
}

TEST_F(CityBuildings, APlotBecomesWhatItIsMeantForAndOnceClearedAnythingElse) {
  const City plot = facility("P1", capital, site), other = facility("P2", capital, site);
  EXPECT_THAT(getPlotOffers(plot), Not(Contains(tower))) << "that one belongs to another city";
  EXPECT_FALSE(buildOnPlot(plot, "L116"_id));
  EXPECT_FALSE(buildOnPlot(facility("P3", capital, "L101"_id), forge)) << "there is a workshop";
  han.edit().Money = 29999;
  EXPECT_FALSE(buildOnPlot(plot, forge));
  han.edit().Money = 30000;
  EXPECT_EQ(buildOnPlot(plot, forge), plot);
  EXPECT_EQ(plot.Name(), "铁坊");
  EXPECT_THAT(getPlotOffers(other), Not(Contains(forge)));
  clearCity2Attached(plot);
  EXPECT_THAT(getPlotOffers(plot), Contains("L116"_id));
  EXPECT_THAT(getPlotOffers(plot), Not(Contains("L500"_id)));
}

TEST_F(CityBuildings, AllAtOnceNeedTheWholePriceButNoSize) {
  han.edit().Money = 59999;
  setCitySpeciality2Name(capital, timber, -21);
  EXPECT_EQ(whyNotBuildAll(capital, {forge, tower}), "陛下，【长安】建成所有建筑还需金钱60000两。");
  han.edit().Money = 60000;
  EXPECT_EQ(whyNotBuildAll(capital, {forge, tower}), "陛下，【长安】建成所有建筑还需【木材】80份。");
  EXPECT_THAT(getWithinMeans({{capital, {forge, tower}}}), ElementsAre(CityPlan{capital, {forge}}));
  const City second = city("C3", han, R"({"People": 100000, "LevelID": "L5"})");
  EXPECT_THAT(getWithinMeans({{second, {forge}}, {capital, {forge}}}), ElementsAre(CityPlan{second, {forge}}))
      << "what one city uses is gone for the next";
  setCitySpeciality2Name(capital, timber, 1);
  EXPECT_TRUE(buildAllInCity(capital, {forge, tower}));
  EXPECT_EQ(getAttachedCity(capital).size(), 2u);
  EXPECT_EQ(han->Money + getCitySpecialityCount2Name(capital, timber), 0);
  EXPECT_FALSE(buildAllInCity(capital, {forge, tower}));
}

// Nearly every building takes clay, and hardly a city of the scenario digs any.
TEST(ShippedBuildings, AClayPitCanBeBuiltAtOnceAndYields) {
  const auto story = newGame("Z36"_id, 1);
  const Id clay("粘土");
  const double before = getInfluenceResource2Name(story->player(), clay);
  const City pit = buildInCity(getCapital(story->player()), "L222"_id);
  ASSERT_TRUE(pit);
  for (int round = 0; round < 2; ++round) playUnattended(*story);
  EXPECT_GT(getInfluenceResource2Name(story->player(), clay), before);
}

}  // namespace
