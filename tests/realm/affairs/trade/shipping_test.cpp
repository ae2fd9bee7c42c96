#include "realm/affairs/trade/shipping.hpp"

#include "realm/affairs/actions/loans.hpp"
#include "realm/affairs/trade/deliveries.hpp"
#include "realm/affairs/trade/ship_lines.hpp"
#include "realm/affairs/trade/ship_values.hpp"
#include "realm/throne/city/harbour_orders.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/actions.hpp"
#include "store/trade_countries.hpp"
#include "trading_realm.hpp"

namespace {

class HarbourLines : public TradingRealm {
 protected:
  HarbourLines() {
    port.LookID("L37"_id);
    port.ArmyCount(30);
    setCitySpeciality2Name(port, ship, 6);
    story.reference.army_boat.edit(Id("Boat009"))->Price = "5000";
    story.reference.influence_trade_ship.add({.ID = route,
                                              .Name = "东海",
                                              .CityID = port->ID,
                                              .Citys = {capital->ID, second->ID, foreign->ID},
                                              .Path = {R"([{"x": 1, "y": 1}, {"x": 90, "y": 1}])"}});
    order.ships.add(ship, 2);
  }
  const TradeLine& line() const { return *getLine2Ship(port, route); }

  const City port = place("C4", han);
  const Id ship{"海船"}, route = "SX"_id;
  OpenShipLine order{port, route, merchant, {}, 40, 10000};
};

TEST_F(HarbourLines, WhatALineTakesComesBackWhenItIsDismissed) {
  ASSERT_EQ(carryOut(order).text, "航线【东海】已开辟，船队不日起航。");
  EXPECT_EQ(han->Money, 490000);
  EXPECT_EQ(getCitySpecialityCount2Name(port, ship), 4);
  EXPECT_EQ(capital->ArmyCount, 4990);
  EXPECT_EQ(carryOut(order).text, "此航线已有船队。");
  EXPECT_TRUE(getCaptains(port).empty());

  refreshTradeShip(port);
  refreshTradeShip(port);
  ASSERT_EQ(getAction2Style(story, actionStyle::tradeVoyage).size(), 1u);
  EXPECT_EQ(findVoyage(port, route)->Days, 2);

  EXPECT_EQ(carryOut(ChangeCaptain{port, route, foreign.Leader()}).text, "暂无合适的人选。");
  EXPECT_TRUE(carryOut(FundShipLine{port, route, 500}).done);
  EXPECT_EQ(carryOut(FundShipLine{port, route, -500}).text, "请输入数量。");
  EXPECT_TRUE(carryOut(DismissShipLine{port, route}).done);
  EXPECT_FALSE(carryOut(DismissShipLine{port, route}).done || carryOut(FundShipLine{port, route, 500}).done);
  EXPECT_EQ(han->Money, 500000);
  EXPECT_EQ(getCitySpecialityCount2Name(port, ship), 6);
  EXPECT_EQ(port->ArmyCount + capital->ArmyCount, 5030);
  EXPECT_FALSE(findVoyage(port, route));
}

TEST_F(HarbourLines, NobodyOpensALineWithWhatIsNotThere) {
  const auto refusalOf = [this](auto member, auto value) {
    OpenShipLine changed = order;
    changed.*member = value;
    return carryOut(changed).text;
  };
  Stock fleet;
  fleet.add(ship, 7);
  EXPECT_EQ(refusalOf(&OpenShipLine::funds, -10000.), "请输入数量。");
  EXPECT_EQ(refusalOf(&OpenShipLine::crew, -40.), "请输入数量。");
  EXPECT_EQ(refusalOf(&OpenShipLine::crew, 5031.), "不能大于5030。");
  EXPECT_EQ(refusalOf(&OpenShipLine::ships, fleet), "海船资源不足。");
  EXPECT_EQ(refusalOf(&OpenShipLine::captain, foreign.Leader()), "请选择人选。");
  EXPECT_EQ(refusalOf(&OpenShipLine::route, Id("无")), "请选择目标。");
  addAction(story, actionStyle::repayment, 30, encode(Repayment{han->ID, chu->ID, 0, 490001}));
  EXPECT_EQ(carryOut(order).text, "除去应还应贡之数，已无余钱。");
}

TEST_F(HarbourLines, ItPaysWagesTaxAndRepairsOutOfItsOwnFunds) {
  ASSERT_TRUE(carryOut(order).done);
  merchant.Friendly(lord->Friendly + 27);
  merchant.edit().extra.quality = {};
  const double treasury = port->extra.money, food = han->Food;
  refreshMonthMoney2TradeShip(port);
  EXPECT_EQ(port->extra.money - treasury, 140);                     // 40 men and the root of 10,000
  EXPECT_EQ(getBookedMoney(story, moneyAccount::tradingTax), 691);  // 3 + 4 - 0.6 percent, rounded up, of 9,860
  EXPECT_EQ(han->Money, 490691);
  EXPECT_EQ(food - han->Food, 40);
  refreshSeasonMoney2TradeShip(port);
  EXPECT_EQ(line().cash, 9860 - 691 - 1000);

  port.edit().extra.trade_ship.front().cash = 50;
  refreshMonthMoney2TradeShip(port);
  EXPECT_EQ(line().cash, 0);
  EXPECT_EQ(port->extra.money - treasury, 1190);
}

TEST_F(HarbourLines, AGlutIsSharedAmongTheOwnPortsOfCall) {
  ASSERT_TRUE(carryOut(order).done);
  const Id pearls = good("珍珠", "S12"_id, 100, 100000);
  setCityStore2Name(second, pearls, 101);
  refreshMonthMoney2TradeShip(port);
  EXPECT_EQ(getCityStoreCount2Name(second, pearls), 51);
  EXPECT_EQ(getCityStoreCount2Name(capital, pearls), 50);
  EXPECT_EQ(getCityStoreCount2Name(foreign, pearls), 0);
}

TEST_F(HarbourLines, GreatFundsEarnNoMoreThanTheShipsCan) {
  const double modest = getIncome2PerShip(story, order.line());
  order.funds = 1e9;
  EXPECT_EQ(getIncome2PerShip(story, order.line()), modest);
}

TEST_F(HarbourLines, WhatASlowFleetIsPromisedGoesNotToASwiftOne) {
  ASSERT_TRUE(carryOut(order).done);
  const TradeLine slow = line();
  const Hero sailor = officer("H4", capital);
  for (int level = 0; level < 5; ++level) addSkill(sailor, heroSkill::speed);
  ASSERT_TRUE(carryOut(ChangeCaptain{port, route, sailor}).done);
  EXPECT_LT(line().days, slow.days / 2);
  EXPECT_LT(line().money, slow.money / 2);
}

TEST_F(HarbourLines, AnOceanVoyageNeedsAChartAndShipsAndGoesOneAtATime) {
  const SendOceanVoyage voyage{port, Id("m1"), 100000};
  EXPECT_FALSE(carryOut(voyage).done);
  han.edit().extra.ocean_block = {Id("m2"), Id("m1")};
  setCitySpeciality2Name(port, ship, -2);
  EXPECT_EQ(carryOut(voyage).text, "远洋须有海船5艘。");
  setCitySpeciality2Name(port, ship, 1);
  EXPECT_EQ(carryOut(SendOceanVoyage{port, Id("m1"), -100000}).text, "请输入数量。");
  EXPECT_TRUE(carryOut(voyage).done);
  EXPECT_EQ(findAction(port, actionStyle::oceanVoyage)->Days, 240);
  EXPECT_EQ(carryOut(voyage).text, "船队尚未归航。");
}

TEST_F(HarbourLines, ItsGoodsGoToItsCityUntilThatIsLost) {
  port.edit().extra.transport_city = second->ID;
  refreshTransportSpeciality(port);
  EXPECT_EQ(getCitySpecialityCount2Name(second, ship), 6);
  EXPECT_TRUE(getCitySpeciality(port).empty());

  setCitySpeciality2Name(port, ship, 1);
  second.InfluenceID(chu->ID);
  refreshTransportSpeciality(port);
  EXPECT_EQ(getCitySpecialityCount2Name(port, ship), 1);
  EXPECT_FALSE(port->extra.transport_city);
}

TEST_F(TradingRealm, HiredFieldsYieldAtTheHarvestsOfTheirRegion) {
  story.reference.area.edit("AX"_id)->Ripe = "3";
  capital.edit().NongYe = 500;
  capital.edit().NongGeng = 300;
  capital.edit().extra.employ_fields = 1000;
  for (const auto& [month, yield] : {std::pair{0, 400}, {4, 400}, {6, 0}, {9, 400}}) {
    goToMonth(month);
    const double before = han->Food;
    refreshFood2Employ(capital);
    EXPECT_EQ(han->Food - before, yield) << month;
  }
}

TEST(TradeCountries, AreFoundByIdAndTheirGainsSummedByYear) {
  TradeCountries lands;
  EXPECT_FALSE(lands.getTradeCountry("X1"_id));
  lands.trade_country.emplace_back().ID = "X1"_id;
  lands.getTradeCountry("X1"_id).edit().NongGeng = 1200;
  EXPECT_EQ(lands.getTradeCountry("X1"_id)->NongGeng, 999);
  lands.trade_country_record = {{{}, -37, 1}, {{}, -36, 10}, {{}, -1, 100}, {{}, 36, 1000}};
  EXPECT_EQ(lands.getTradeGain2Year(-1), 110);
}

}  // namespace
