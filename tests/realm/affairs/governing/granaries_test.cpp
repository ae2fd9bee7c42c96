#include "realm/affairs/governing/granaries.hpp"

#include <gtest/gtest.h>

#include "realm/affairs/governing/city_finances.hpp"
#include "realm/affairs/governing/growth.hpp"
#include "support/two_realms.hpp"

using Granary = TwoRealms;

TEST_F(Granary, PlentyIsRewardedByTheDaysLeftAfterTheRation) {
  const City port = city("C1", han, R"({"LookID": "L8", "People": 10000, "NearCity": "C2"})");
  const City neighbour = city("C2", han);
  const struct {
    double daysLeft, money, gift, leastRise, mostRise;
  } cases[] = {{601, 300, 6010, 2, 5}, {600, 200, 3000, 1, 3}, {400, 100, 0, 0, 0}, {200, 0, 0, 0, 0}};
  for (const auto& one : cases) {
    SCOPED_TRACE(one.daysLeft);
    port.edit().extra.food = (one.daysLeft + 30) * 100;
    port.edit().extra.money = 1;
    port.edit().HangHai = 100;
    neighbour.edit().extra.food = 0;
    refreshCityFood2People(port);
    EXPECT_EQ(port->extra.money, 1 + one.money);
    EXPECT_EQ(neighbour->extra.food, one.gift);
    EXPECT_EQ(port->extra.food, one.daysLeft * 100 - one.gift);
    EXPECT_TRUE(port->HangHai >= 100 + one.leastRise && port->HangHai <= 100 + one.mostRise) << port->HangHai;
  }
}

TEST_F(Granary, AFamineKillsAndBringsRelief) {
  const City hungry = city("C1", han, R"({"NearCity": "C2"})");
  const City rich = city("C2", han, R"({"DefaultLeaderIcon": {"food": 5000, "money": 700}})");
  const City foreign = city("C3", chu);
  refreshCityFood2People(hungry);
  refreshCityFood2People(foreign);
  EXPECT_TRUE(hungry->People >= 95000 && hungry->People <= 98000) << hungry->People;
  EXPECT_EQ(hungry->extra.food, 500);
  EXPECT_EQ(hungry->extra.money, 70);
  EXPECT_EQ(rich->extra.food, 5000);
  EXPECT_EQ(foreign->People, 100000);
}

TEST_F(Granary, AStoreHouseSharesTheSurplusWithoutLosingAGrain) {
  const City house = city(
      "C1", han, R"({"LookID": "N119", "NearCity": "C2,C3,C4,C5", "DefaultLeaderIcon": {"allocate_food_days": 50}})");
  const City donor = city("C2", han, R"({"DefaultLeaderIcon": {"food": 51001}})");
  const City first = city("C3", han);
  const City second = city("C4", han, R"({"DefaultLeaderIcon": {"food": 49999}})");
  const City foreign = city("C5", chu);
  refreshAllocateFood(house);
  EXPECT_EQ(donor->extra.food, 50000);
  EXPECT_EQ(first->extra.food, 500);
  EXPECT_EQ(second->extra.food, 49999 + 501);
  EXPECT_EQ(foreign->extra.food, 0);
}

TEST_F(Granary, AnOfficeBuysFromTheRichAndSellsToThoseWhoCanPay) {
  story.reference.city_look.edit("L2342"_id)->Content.effect.area_range = {"PX"_id};
  const City rich = place("C1", han, R"({"DefaultLeaderIcon": {"food": 900000}})");
  const City penniless = place("C2", han);
  const City hungry = place("C3", han, R"({"DefaultLeaderIcon": {"money": 250}})");
  const City office =
      facility("F1", rich, "L2342"_id, R"({"DefaultLeaderIcon": {"influence_food": 100000, "influence_money": 2001}})");
  refreshCityCapacityAction(office);
  EXPECT_EQ(rich->extra.food, 800000);
  EXPECT_EQ(rich->extra.money, 1000);
  EXPECT_EQ(penniless->extra.food, 0);
  EXPECT_EQ(hungry->extra.food, 25000);
  EXPECT_EQ(hungry->extra.money, 0);
  ASSERT_EQ(office->extra.city_capacity_record.size(), 1u);
  const GranaryRecord& record = office->extra.city_capacity_record.front();
  EXPECT_EQ((std::vector{record.f, record.m, record.rf, record.rm}), (std::vector<double>{75000, -750, 175000, 1251}));
}

TEST_F(Granary, ALesserPlaceHandsOnAllItsMoney) {
  const std::vector cities{place("C1", han), place("C2", han), place("C3", han), place("C4", chu)};
  const City own = facility("F1", cities[0], "L152"_id, R"({"DefaultLeaderIcon": {"money": 7}})");
  const City abroad =
      facility("F2", cities[3], "L152"_id, R"({"InfluenceID": "HAN", "DefaultLeaderIcon": {"money": 100}})");
  refreshMoney2City(own);
  refreshMoney2City(abroad);
  std::vector<double> money;
  for (City city : story.cities.all()) money.push_back(city->extra.money);
  EXPECT_EQ(money, (std::vector<double>{7 + 33, 33, 34, 0, 0, 0}));
}

TEST_F(Granary, AnOpenBorderCostsLessUnderAStrongGovernor) {
  const City ungoverned = city("C1", han, R"({"DefaultLeaderIcon": {"open_border": 1}})");
  const City governed = city("C2", han, R"({"DefaultLeaderIcon": {"open_border": 1}})");
  governed.LeaderID(officer("H1", governed, R"({"Power": 196})")->ID);
  refreshBorderCityProperty(ungoverned);
  refreshBorderCityProperty(governed);
  EXPECT_TRUE(ungoverned->ZhiAn >= 425 && ungoverned->ZhiAn <= 450) << ungoverned->ZhiAn;
  EXPECT_GT(governed->ZhiAn, 500);
  EXPECT_LT(governed->ChengFang, 500);
}
