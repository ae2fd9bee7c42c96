// The shipped scenario: what a lord gets who follows the forms' suggestions.
#include <gtest/gtest.h>

#include "base/lists.hpp"
#include "realm/affairs/trade/ship_lines.hpp"
#include "realm/affairs/trade/ship_values.hpp"
#include "realm/game/turn/unattended.hpp"
#include "realm/throne/army/caravan_orders.hpp"
#include "realm/throne/city/harbour_orders.hpp"
#include "realm/throne/orders/destinations.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/goods/stocks.hpp"
#include "store/factions.hpp"
#include "store/news.hpp"
#include "store/turn_state.hpp"
#include "support/scenario.hpp"

namespace {

OpenShipLine suggestLine(City port, Hero captain, Id route) {
  OpenShipLine order{port, route, captain, {}, 800, 50000};
  order.ships.add(Id("海船"), 3);
  return order;
}

TEST(TradePays, EveryHarbourCanManALineAndEveryRouteEarnsItsKeep) {
  const auto story = newGame("Z1"_id, 5);
  for (const TradeShipRow& route : story->reference.influence_trade_ship) {
    const City port = story->cities[route.CityID];
    const Hero captain = port.influence().Leader();
    const TradeLine line = suggestLine(port, captain, route.ID).line();
    EXPECT_GE(port->ArmyCount, line.crew) << route.Name;
    EXPECT_GE(getCitySpecialityCount2Name(port, Id("海船")), 3) << route.Name;
    EXPECT_LT(line.days, 270) << route.Name;
    const double costs = 12 * getMonthMoney2Ship(captain, line) + 4 * getSeasonMoney2Ship(captain, line);
    EXPECT_GT(getIncome2PerShip(*story, line) * 360 / line.days, 2 * costs) << route.Name;
  }
}

TEST(TradePays, ACaravanAndAShipLineEarnWithinAYearAndAllIsInTheAccounts) {
  const auto story = newGame("Z1"_id, 5);
  const Influence qin = story->player();
  story->switches.MakeThief = story->switches.AIMutiny = false;  // the far harbour must stay Qin's
  story->reference.attack_event.removeIf([](const auto&) { return true; });
  for (Influence other : getAllInfluence2Show(*story)) setInfluenceLeague(qin, other->ID, 100, Tie::league, 1000);

  CityBusiness caravan{.city = getCapital(qin), .men = 200};
  caravan.leader = caravan.leaders().front();
  caravan.partner = std::ranges::max(caravan.partners(), {}, [&](City to) {
    return std::min(caravan.salesOfTrip(caravan.city, to), caravan.salesOfTrip(to, caravan.city)).value_or(0) /
           getDaysBetween(caravan.city, to);
  });
  ASSERT_TRUE(carryOut(caravan).done);
  const Id walking = getCityArmy2Business(caravan.city).front()->ID;
  const City port = story->cities["C1727P"_id];
  const Id route = "S19"_id;
  ASSERT_FALSE(getCaptains(port).empty());
  ASSERT_TRUE(carryOut(suggestLine(port, getCaptains(port).front(), route)).done);

  double profit = 0, taxes = 0;
  for (int round = 0; round < roundsPerYear; ++round) {
    const double money = qin->Money, fund = getBusinessFund(story->armies[walking]);
    playUnattended(*story);
    const Ledger& books = story->news.ledgers.money;
    ASSERT_NEAR(qin->Money - money, sumOf(books.sums, [](const LedgerLine& sum) { return sum.amount; }), 5) << round;
    profit += std::max(0.0, getBusinessFund(story->armies[walking]) - fund);
    taxes += sumOf(books.items, [](const LedgerLine& item) { return item.name == "日南航线" ? item.amount : 0; });
  }
  EXPECT_GT(profit, 10 * caravan.price().money);
  ASSERT_TRUE(getLine2Ship(port, route));
  EXPECT_GT(taxes + getLine2Ship(port, route)->cash, 2 * 50000);
}

}  // namespace
