#include "realm/affairs/governing/owner.hpp"

#include <gmock/gmock.h>

#include <algorithm>

#include "base/id_list.hpp"
#include "realm/affairs/governing/founding.hpp"
#include "realm/affairs/trade/trading_house.hpp"
#include "realm/throne/army/caravan_orders.hpp"
#include "realm/throne/orders/order.hpp"
#include "realm/throne/steward/advice.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/officer/identity.hpp"
#include "store/actions.hpp"
#include "support/told.hpp"
#include "support/two_realms.hpp"

using CityOwner = TwoRealms;

TEST_F(CityOwner, AConquerorGetsTheCityWithItsPeopleButWithoutItsSettings) {
  ruler("H0", city("C0", chu));
  const City prize = place("C1", chu, R"({"DefaultLeaderIcon": {"money": 900, "debit_coin": 5, "rich_food_price": 150,
    "city_speciality": ["稻米", "丝绸", "弩"], "business_speciality": ["稻米"], "stop_city_speciality": ["丝绸"], "trading_company": {"TC01": {"money": 7, "opinion": 9}},
    "trade_ship": [{"id": "S1", "cash": 400, "crew": 30, "need": {"海船": 2}}]}})");
  const City outpost = facility("F1", prize, "L77"_id);
  const Hero governor = officer("H1", prize);
  prize.LeaderID(governor->ID);
  const Army defenders = army("A1", officer("H2", prize));
  const Army caravan = army("A2", officer("H3", prize), R"({"ArmyType": "T2"})");
  const Hero captive = officer("H4", outpost, R"({"IdentityID": "I3"})");
  captive.InfluenceID(han->ID);
  const Hero daughter = officer("H5", prize, R"({"IdentityID": "I1"})");
  const Action work = addAction(story, "R65"_id, 100, {R"({"city": "C1"})"});
  const double money = han->Money;

  setInfluence(prize, han->ID);
  for (Id owner :
       {Id(prize->InfluenceID), Id(outpost->InfluenceID), Id(governor->InfluenceID), Id(defenders->InfluenceID)})
    EXPECT_EQ(owner, han->ID);
  EXPECT_FALSE(prize->LeaderID || caravan || work);
  EXPECT_TRUE(captive->IdentityID == HeroIdentity::official && captive->Position == prize->ID);
  EXPECT_NE(lastTold(story).content.find(captive.FullName()), std::string::npos) << "the player hears who is back";
  EXPECT_TRUE(isSimple(daughter));
  const CityExtra& extra = prize->extra;
  EXPECT_EQ((std::vector<double>{extra.money, extra.debit_coin, extra.rich_food_price, extra.auto_soldier}),
            (std::vector<double>{900, 0, 100, 0}));
  EXPECT_EQ(extra.city_speciality, splitIds("稻米,丝绸,弩,丝绸"));
  EXPECT_TRUE(extra.business_speciality.empty());
  EXPECT_EQ(CityTradeList::suggested(prize).goods, splitIds("稻米,丝绸")) << "all but arms";
  EXPECT_THAT(getAdvice(han), testing::Contains(testing::Field(&Advice::kind, Advice::nothingOnSale)));
  ASSERT_TRUE(carryOut(CityTradeList::suggested(prize)).done);
  EXPECT_THAT(getAdvice(han), testing::Not(testing::Contains(testing::Field(&Advice::kind, Advice::nothingOnSale))));
  EXPECT_EQ(extra.trading_company.find("TC01"_id)->opinion, 0);
  EXPECT_EQ(getCityTradingMoney(prize, "TC01"_id), 7);
  EXPECT_TRUE(extra.trade_ship.empty());
  EXPECT_EQ(han->Money, money + 400);
  EXPECT_EQ(getCitySpecialityCount2Name(prize, Id("海船")), 2);
}

TEST_F(CityOwner, AnAbandonedCitySetsItsOfficialsFree) {
  ruler("H0", city("C0", chu));
  const City lost = place("C1", chu);
  const Hero official = officer("H1", lost);
  const Army defenders = army("A1", officer("H2", lost));
  setInfluence(lost, {});
  EXPECT_FALSE(defenders);
  EXPECT_TRUE(isSimple(official));
}

TEST_F(CityOwner, SpecialPlacesFollowTheCapitalAndTownsFollowTheStrong) {
  const City capital = place("C1", chu, R"({"ArmyCount": 3000})");
  const City landmark = place("C2", chu, R"({"LookID": "L13", "ArmyCount": 0})");
  const City smallTown = place("C3", chu, R"({"LookID": "L9", "People": 6999})");
  const City largeTown = place("C4", chu, R"({"LookID": "L9", "People": 7000})");
  const City otherCity = place("C5", chu);
  setInfluence(capital, han->ID);
  EXPECT_EQ(landmark.influence(), han);
  EXPECT_EQ(smallTown.influence(), han);
  EXPECT_FALSE(largeTown->InfluenceID);
  EXPECT_EQ(otherCity.influence(), chu);
}

TEST_F(CityOwner, PlacesAttachedToEachOtherChangeHandsOnce) {
  const City first = city("C1", chu);
  const City second = facility("F1", first, "L77"_id);
  first.BuildingID(second->ID);
  setInfluence(first, han->ID);
  EXPECT_EQ(first.influence(), han);
  EXPECT_EQ(second.influence(), han);
}

TEST_F(CityOwner, ThePlayerFindsOneSeaChartEachTimeHeTakesTheirCity) {
  const City port = city("C3131", chu);
  for (int taken = 1; taken <= 7; ++taken) {
    setInfluence(port, han->ID);
    setInfluence(port, chu->ID);
    EXPECT_EQ(std::ssize(han->extra.ocean_block), std::min(taken, 6));
  }
  EXPECT_TRUE(chu->extra.ocean_block.empty());
}

TEST_F(CityOwner, DemolitionMovesEverybodyOutAndRestoresTheGround) {
  const City bridge = city("C1", han, R"({"LookID": "N116"})");
  const City foreign = city("C2", chu);
  const City refuge = city("C3", han);
  const City tower = facility("F1", bridge, "L77"_id);
  const Army guard = army("A1", officer("H1", bridge));
  const Hero watchman = officer("H2", tower);
  const Hero commoner = officer("H3", bridge, R"({"InfluenceID": "", "IdentityID": "I1"})");
  const Hero prisoner = officer("H4", bridge, R"({"InfluenceID": "CHU", "IdentityID": "I3"})");
  const Action upkeep = addAction(story, "R58"_id, 100, {R"({"city": "C1", "map_index": 17, "map_matrix": "4"})"});

  setCityDestory(bridge);
  EXPECT_FALSE(bridge || tower || upkeep);
  for (Id position :
       {Id(guard->Position), Id(guard.Leader()->Position), Id(watchman->Position), Id(prisoner->Position)})
    EXPECT_EQ(position, refuge->ID);
  EXPECT_EQ(commoner->Position, foreign->ID);
  EXPECT_EQ(story.config->MapMatrix[17], '4');
}

TEST_F(CityOwner, WhatIsLeftInAStormedCampGoesToTheLordWhoHasLostIt) {
  const City camp = city("C1", chu, R"({"LookID": "N112", "People": 700, "ArmyCount": 0, "NormalSoldier": 0})");
  const City victors = city("C2", chu);
  const City home = city("C3", han), farther = city("C4", han);
  camp.edit().HurtSoldier = 60;
  camp.edit().extra.food = 900;
  home.People(home.peopleCap() - 100);
  const double people = victors->People + farther->People;
  setCityDestory(camp, han->ID);
  EXPECT_EQ(home->HurtSoldier, 60);
  EXPECT_EQ(home->extra.food, 900);
  EXPECT_EQ(home->People, home.peopleCap());
  EXPECT_EQ(victors->People + farther->People, people + 600) << "whoever finds no room goes on";
}

TEST_F(CityOwner, ANewPlaceNeverGetsTheIdOfAnOldOne) {
  const City parent = city("C1", han);
  CityRow plan = *facility("F1", parent, "L152"_id);
  plan.ID = {};
  const City first = addCity(story, plan);
  EXPECT_TRUE(first->ID.text().starts_with("CN"));
  EXPECT_EQ(getAttachedCity(parent, Look::market).size(), 2u);
  setCityDestory(first);
  EXPECT_NE(addCity(story, plan)->ID, first->ID);
}
