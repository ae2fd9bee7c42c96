#include <gmock/gmock.h>

#include <set>

#include "realm/affairs/treasury/budget.hpp"
#include "realm/affairs/treasury/food_supply.hpp"
#include "realm/affairs/treasury/frontier.hpp"
#include "realm/affairs/treasury/harvest.hpp"
#include "realm/game/turn/faction_counters.hpp"
#include "realm/world/city/harvest.hpp"
#include "realm/world/city/tax.hpp"
#include "realm/world/common/game_rules.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/faction/food.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/goods/speciality.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/officer/salary.hpp"
#include "store/history.hpp"
#include "store/news.hpp"
#include "support/small_realm.hpp"
#include "support/told.hpp"

namespace {

struct FactionEconomy : testing::Test, SmallRealm {
  const Influence han = player("Z1");
  const Influence chu = faction("Z2");
};

TEST_F(FactionEconomy, OnlyThePlayersTaxComesOutOfTheTreasury) {
  const char* poor = R"({"DefaultLeaderIcon": {"money": 300, "stop_working": 1}})";
  const City own = city("C1", han, poor), other = city("C2", chu, poor);
  ASSERT_GT(getMonthlyTax(other), 300);
  refreshMoney(han);
  refreshMoney(chu);
  EXPECT_EQ(han->Money, 100300);
  EXPECT_EQ(own->extra.money, 0);
  EXPECT_EQ(chu->Money, 100000 + getMonthlyTax(other));
  EXPECT_EQ(other->extra.money, 300);
}

TEST_F(FactionEconomy, PayGoesToTheOfficersCityAndHisFamilysHall) {
  const City home = city("C1", han, R"({"DefaultLeaderIcon": {"stop_working": 1}})");
  story.reference.city_look.edit("L601"_id)->Content.condition.familyname = "张";
  const City hall = facility("C2", home, "L601"_id, R"({"DefaultLeaderIcon": {"stop_working": 1}})");
  const Hero hero = officer("H1", home, R"({"Credit": 300, "Honor": 50})");
  const double pay = getTotalIncome(hero);
  refreshMoney(han);
  EXPECT_EQ(han->Money, 100000 - pay);
  EXPECT_EQ(home->extra.money, roundHalfUp(pay * 0.8));
  EXPECT_EQ(home->extra.money + hall->extra.money, pay);
  EXPECT_GT(hero->Honor, 50);
  EXPECT_EQ(hero->Credit, 302);
}

TEST_F(FactionEconomy, TheTenGoodsLastDealtInAreRemembered) {
  for (int deal = 1; deal <= 12; ++deal) addUseSpeciality(han, Id("G" + std::to_string(deal)));
  addUseSpeciality(han, "G5"_id);
  const std::vector<Id>& recent = han->extra.common_speciality;
  EXPECT_EQ(recent.size(), 10u);
  EXPECT_EQ(std::pair(recent.front(), recent.back()), std::pair("G5"_id, "G3"_id));
}

TEST_F(FactionEconomy, UnpaidOfficersLoseATenthOfTheirLoyalty) {
  const City home = city("C1", han, R"({"DefaultLeaderIcon": {"stop_working": 1}})");
  const Hero wavering = officer("H1", home, R"({"Credit": 300, "Honor": 55})");
  han.edit().Money = 9;
  refreshMoney(han);
  EXPECT_EQ(han->Money, 9);
  EXPECT_EQ(wavering->Honor, 50);
}

TEST_F(FactionEconomy, WagesAreSharedOutOfWhatThereIs) {
  const City large = city("C1", han, R"({"People": 300000})"), small = city("C2", han);
  for (City one : {large, small}) one.edit().extra.city_speciality = {Id("丝绸")};
  han.edit().Money = 100;
  refreshMoney(han);
  EXPECT_EQ(han->Money, 0);
  EXPECT_NEAR(large->extra.money + small->extra.money, 100, 1);
  EXPECT_GT(large->extra.money, small->extra.money);
}

TEST_F(FactionEconomy, ThePlayersHarvestIsDividedAndWorksTheLand) {
  const City home = city("C1", han, R"({"Store": {"speciality": {"耕牛": 9, "粪壤": 100}}})");
  const double yield = getCityPerFoodWithoutTax(home);
  refreshFood(han);
  const double taken = han->Food - 100000;
  EXPECT_GT(taken, 0);
  EXPECT_NEAR(taken + home->extra.food, yield, 1);
  EXPECT_EQ(getCitySpecialityCount2Name(home, Id("耕牛")), 4);
  EXPECT_EQ(getCitySpecialityCount2Name(home, Id("粪壤")), 0);
  EXPECT_NEAR(getPlayerAchievementByRound(story, 200)->Food, taken, 1);

  story.updateRound(6 * roundsPerMonth);
  EXPECT_EQ(getInfluenceAddFood2Player(han), 0) << "one harvest a year";
}

TEST_F(FactionEconomy, ACapitalWithACanalSellsItsSurplusAsFarAsThePurseReaches) {
  const City capital = city("C1", han, R"({"AreaID": "P1", "DefaultLeaderIcon": {"food": 9000000, "rich_food": 1}})");
  story.reference.area2.add({.ID = "P1"_id, .Capital = capital->ID});
  han.edit().Money = 50;
  refreshFood(han);
  EXPECT_EQ(han->Money, 50);

  city("C2", han, R"({"AreaID": "P1", "LookID": "L40"})");
  refreshFood(han);
  EXPECT_EQ(han->Money, 0);
  EXPECT_EQ(capital->extra.money, 50);
  EXPECT_EQ(getBookedFood(story, foodAccount::business), 50 * 100);
}

TEST_F(FactionEconomy, TheComputerBuysAllItsFoodOrNoneAndOnlyWhenItsStoresWillNotLastTheYear) {
  officer("H1", city("C1", chu));
  chu.edit().FoodPrice = 40;
  chu.edit().Money = 735;
  buyFood2AI(chu);
  refreshAddFood2AI(chu);
  EXPECT_EQ(chu->Food, 100000) << "nobody eats";
  chu.edit().UseFoodPerDay = 1000;
  chu.edit().Money = 734;
  buyFood2AI(chu);
  EXPECT_EQ(chu->Food, 100000);
  chu.edit().Money = 735;
  buyFood2AI(chu);
  EXPECT_EQ(chu->Food, 100000 + 6 * 70 * 70);
  EXPECT_EQ(chu->Money, 0);
}

TEST_F(FactionEconomy, FoodBeyondTheGranariesIsLostAndTold) {
  city("C1", han);
  const double capacity = getInfluenceFoodCapacity(han);
  han.edit().Food = capacity + 200000;
  EXPECT_TRUE(getFoodStatus(han).full);
  refreshLostFood(han);
  EXPECT_EQ(han->Food, capacity);
  EXPECT_EQ(allTold(story).at(0).content, "我方因储粮能力不足，被逼放弃粮食20.0万石。");
}

TEST_F(FactionEconomy, WhatComesInAndWhatGoesOutAreBookedApart) {
  settleMoney(han, moneyAccount::scottare, 300, {.name = "CHU"});
  settleMoney(han, moneyAccount::scottare, -100, {.name = "QI"});
  const auto amounts =
      testing::ElementsAre(testing::Field(&LedgerLine::amount, 300), testing::Field(&LedgerLine::amount, -100));
  EXPECT_THAT(story.news.ledgers.money.sums, amounts);
  EXPECT_THAT(story.news.ledgers.money.items, amounts);
  EXPECT_EQ(getBookedMoney(story, moneyAccount::scottare), 200);
}

TEST_F(FactionEconomy, FameIsNeverNegativeBeforeTheRankIsAdded) {
  const Hero lord = officer("H1", {}, R"({"InfluenceID": "Z1", "PhotoPath": {"quality": "Q2", "ambition": "A1"}})");
  han.edit().LeaderID = lord->ID;
  story.reference.influence_book.add({.ID = "BK99"_id, .Effect = {R"({"famous_add": 2.5})"}});
  han.edit().extra.influence_book = {"BK99"_id};
  refreshInfluenceFamous(han);
  EXPECT_EQ(han->Famous, 180 + 2);
}

TEST_F(FactionEconomy, AnExpressWayIsTaxedAtItsEnds) {
  const char* values = R"({"ShangYe": 100, "ZhiAn": 100, "GongYe": 100})";
  story.reference.city_station2.add(
      {.ID = "YD99"_id, .Start = city("C1", han, values)->ID, .End = city("C2", han, values)->ID, .Days = 9});
  setExpressWay(story, "YD99"_id);
  refreshExpressWayTax(han);
  refreshExpressWayTax(chu);
  EXPECT_EQ(han->Money, 100000 + 40 + 85);
  EXPECT_EQ(chu->Money, 100000);
}

TEST_F(FactionEconomy, TheWallIsKeptUpWhetherOrNotTheFactionCanPay) {
  const City home = city("C1", han, R"({"Store": {"speciality": {"砖块": 1000001, "石灰": 100000, "粘土": 100000}}})");
  setGreatWall(story, "CC"_id);
  refreshMaintenanceFee(han);
  const double fee = 6000000 + std::ceil(getSpeciality(story, Id("石材"))->Buy * 50000);
  EXPECT_EQ(han->Money, 0);
  EXPECT_EQ(home->extra.money, fee);
  EXPECT_EQ(getCitySpecialityCount2Name(home, Id("砖块")), 1);
  EXPECT_EQ(getBookedMoney(story, moneyAccount::influenceBuilding), -100000);
}

TEST_F(FactionEconomy, WhatFallsDueIsWhatTheBudgetForetellsAndIsBookedThere) {
  const char* rich = R"({"People": 300000, "ShangYe": 100, "DefaultLeaderIcon": {"money": 1000000}})";
  const City home = city("C1", han, rich), other = city("C2", han, rich);
  home.edit().extra.city_speciality = {Id("丝绸")};
  officer("H1", home, R"({"Credit": 300})");
  story.reference.city_station2.add({.ID = "YD99"_id, .Start = home->ID, .End = other->ID, .Days = 9});
  setExpressWay(story, "YD99"_id);
  setGreatWall(story, "CC"_id);
  han.edit().Money = 1e9;
  std::set<std::string> accounts;
  for (const BudgetEntry& entry : getBudget()) {
    if (entry.settle == inItsStep) continue;
    clearMoneyAndFood(story);
    const double foretold = entry.sum(han), before = han->Money;
    entry.settle(han);
    EXPECT_NEAR(han->Money - before, foretold, 1) << entry.account.name;
    EXPECT_EQ(std::abs(getBookedMoney(story, entry.account)), std::abs(han->Money - before)) << entry.account.name;
    if (foretold != 0) accounts.insert(entry.account.name);
  }
  EXPECT_EQ(accounts.size(), 4);
}

TEST_F(FactionEconomy, PeopleCrossTheFrontierWithoutLossAndATenthAtMost) {
  story.reference.area2.add({.ID = "P1"_id, .AreaID = "A7"_id});
  const City frontier = city("C1", han, R"({"AreaID": "P1"})");
  const City steppe = city("C2", chu, R"({"CultureID": "C2", "People": 50000})");
  refreshAccommodatePeople(han);
  EXPECT_EQ(frontier->People, 100000 - 10000 + 5000);
  EXPECT_EQ(steppe->People, 50000 - 5000 + 10000);
}

}  // namespace
