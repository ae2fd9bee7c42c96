#include "realm/affairs/governing/production.hpp"

#include <gtest/gtest.h>

#include "realm/affairs/governing/plots.hpp"
#include "realm/affairs/works/first_goods.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/goods/lines.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/offices/office_bonus.hpp"
#include "store/news.hpp"
#include "store/turn_state.hpp"
#include "support/two_realms.hpp"

namespace {

class MakingGoods : public TwoRealms {
 public:
  // Lets the city work one round with this production value on this one good.
  void work(City city, Id good, double produceValue) {
    city.edit().extra.city_speciality = {good};
    story.turn.nAfterInfo.city_produce[city->ID] = produceValue;
    refreshSpeciality(city);
  }

  const Id timber = good("木材", "S3"_id, 1, 10, 8);
  const Id rice = good("稻米", "S1"_id, 1, 10, 8);
};

}  // namespace

TEST_F(MakingGoods, StocksHoldWholePositiveCounts) {
  const City home = city("C1", han);
  for (const auto& [amount, count] :
       {std::pair{-5.0, 0.0}, {2.9, 2}, {30, 32}, {-2.9, 30}, {NAN, 30}, {-50, 0}, {5e10, 5e10}}) {
    setCitySpeciality2Name(home, rice, amount);
    EXPECT_EQ(getCitySpecialityCount2Name(home, rice), count) << amount;
    EXPECT_EQ(getCitySpeciality(home).empty(), count == 0);
  }
}

TEST_F(MakingGoods, WhatGrowsByAShareOfTheStockEndsWithTheRoom) {
  const City capital = city("C1", han);
  const Id bows("轻弓");
  setCitySpeciality2Name(capital, bows, 99990);
  EXPECT_EQ(growStock(capital, bows, 5000), 9);
  setCitySpeciality2Name(capital, bows, 1000);  // a gift
  EXPECT_EQ(growStock(capital, bows, 5000), 0);
  EXPECT_EQ(getCitySpecialityCount2Name(capital, bows), 100999);
}

TEST_F(MakingGoods, ThePlayersCitiesShareScarceResourcesFirstComeFirstServed) {
  const Id cart = good("车", "S3"_id, 300, 100);
  story.reference.city_speciality.edit(cart)->Resource.add(timber, 0.5);
  AfterInfo& info = story.turn.nAfterInfo;
  info.influence_resource[timber] = 3;
  const std::vector cities{city("C1", han), city("C2", han), city("C3", chu), city("C4", han, R"({"LookID": "L9"})")};
  std::vector<double> made;
  for (City maker : cities) {
    work(maker, cart, 1000);
    made.push_back(getCitySpecialityCount2Name(maker, cart));
  }
  EXPECT_EQ(made, (std::vector<double>{3, 0, 3, 3}));
  EXPECT_EQ(info.influence_resource[timber], 1);
  EXPECT_EQ(info.influence_use_resource.count(timber), 2);

  story.config->rules.need_resource = 0;
  work(cities[1], cart, 1000);
  EXPECT_EQ(getCitySpecialityCount2Name(cities[1], cart), 3);
}

TEST_F(MakingGoods, MiningUsesUpLand) {
  const struct {
    const char* ore;
    double land, stock, batch, landAfter, stockAfter;
  } cases[] = {{"金矿石", 5000, 99990, 30, 4995, 99999},
               {"铜矿石", 5000, 99990, 30, 4997, 99999},
               {"铁矿石", 5000, 0, 19, 5000, 19},
               {"铁矿石", 3001, 0, 80000, 3001, 0},
               {"铁矿石", 3000, 0, 19, 3000, 0}};
  const City mine = city("C1", chu, R"({"LookID": "L14"})");
  for (const auto& one : cases) {
    const Id ore = good(one.ore, "S2"_id, 1, 10);
    mine.edit().Area = one.land;
    clearCitySpeciality(mine);
    setCitySpeciality2Name(mine, ore, one.stock);
    work(mine, ore, one.batch);
    EXPECT_EQ(mine->Area, one.landAfter) << one.ore << one.batch;
    EXPECT_EQ(getCitySpecialityCount2Name(mine, ore), one.stockAfter) << one.ore << one.batch;
  }
}

TEST_F(MakingGoods, WhatOverflowsIsSoldOrFollowsTheFactionsPolicy) {
  story.reference.city_speciality.edit(rice)->Upgrade = 10000;
  const City home = city("C1", chu);
  const City farm = facility("F1", home, "L116"_id);
  setCitySpeciality2Name(home, rice, 99990);
  work(home, rice, 25);
  EXPECT_EQ(getCitySpecialityCount2Name(home, rice), 99999);
  EXPECT_EQ(home->extra.money, 16 * 8 / 2);

  chu.edit().Food = 0;
  for (int policy : {0, 1, 2, 3}) {
    chu.edit().extra.speciality_full_food = policy;
    work(farm, rice, 505);
  }
  EXPECT_EQ(getCityStoreCount2Name(home, rice), 505);
  EXPECT_EQ(home->extra.food, 51) << "nobody eats at the farm";
  EXPECT_EQ(chu->Food, 51);
  EXPECT_FALSE(isHaveCitySpeciality2Produce(farm, rice));
  EXPECT_TRUE(isHaveCitySpeciality2StopProduce(farm, rice));
}

TEST_F(MakingGoods, AnOfficeNowAndThenAddsToABatchAndItsHolderGainsMerit) {
  const City home = city("C1", han);
  const Hero minister = officer("H1", home);
  story.turn.objConferment2Influence[static_cast<int>(OfficeSlot::grain)] = {
      .value = 1.25, .conferment = "O1"_id, .offical = minister->ID};
  for (int round = 0; round < 200; ++round) work(home, rice, 100);
  const double helped = static_cast<double>(story.news.arrMutingInfo.size());
  EXPECT_NEAR(helped, 60, 20);
  EXPECT_EQ(getCitySpecialityCount2Name(home, rice), 200 * 100 + helped * 25);
  EXPECT_EQ(minister->Credit, helped * 3);
}

TEST_F(MakingGoods, TownsAndLandmarksSendGoodsToTheCapital) {
  chu.edit().Famous = 10000;
  const City capital = place("C1", chu, R"({"GongYi": 400})");
  const City town = place("C2", chu, R"({"LookID": "L9"})");
  setCitySpeciality2Name(town, rice, 1001);
  refreshSpeciality2View(town);
  EXPECT_EQ(getCitySpecialityCount2Name(capital, rice), 62);
  EXPECT_EQ(getCitySpecialityCount2Name(town, rice), 939);

  const City landmark = place("C3", chu, R"({"LookID": "L13", "DefaultLeaderIcon": {"city_speciality": ["木材"]}})");
  refreshSpeciality2View(landmark);
  EXPECT_NEAR(getCitySpecialityCount2Name(capital, timber), 65.5, 7.5);
}

TEST_F(MakingGoods, NewSitesGetGoodsThatExist) {
  for (const auto& [look, lines] :
       {std::pair{"L9"_id, 6u}, {"L25"_id, 16u}, {"L27"_id, 0u}, {"L28"_id, 4u}, {"L39"_id, 6u}, {"L2"_id, 4u}}) {
    const City site = city("C" + look.text(), han);
    site.LookID(look);
    setNewCitySpeciality(site);
    EXPECT_EQ(getCitySpeciality2Produce(site).size(), lines) << look.text();
  }
}

TEST_F(MakingGoods, TheComputerBuildsOnItsEmptyPlots) {
  const City plot = facility("F1", city("C1", chu), "L80"_id);
  const City playersPlot = facility("F2", city("C2", han), "L80"_id);
  autoSetupAttachedCity(plot);
  autoSetupAttachedCity(playersPlot);
  EXPECT_EQ(lookOf(plot).Content.condition.callup, "L80"_id);
  EXPECT_EQ(plot->extra.city_speciality, lookOf(plot).Content.effect.speciality);
  EXPECT_EQ(plot->People, 1317);
  EXPECT_NEAR(plot->ZhiAn, 325, 75);
  EXPECT_TRUE(isEmptyAttachedCity(playersPlot));
}
