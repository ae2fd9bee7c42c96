#include "realm/affairs/trade/shipping.hpp"

#include <cmath>

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/affairs/actions/trade_voyage.hpp"
#include "realm/affairs/trade/ship_lines.hpp"
#include "realm/affairs/trade/ship_values.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/city/statistics.hpp"
#include "realm/world/city/transfer.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/goods/prices.hpp"
#include "realm/world/goods/stocks.hpp"
#include "store/actions.hpp"

namespace {

bool keepsLines(City port) { return isHarbour(port) && !port->extra.trade_ship.empty() && port.influence(); }

void report(City port, const TradeLine& line, std::string_view deed, double amount, std::string_view end) {
  if (amount > 0)
    addMutingInfo(port.influence(), {"航线【" + line.name + "】" + std::string(deed) + doNumber(amount, end),
                                     noteTopic::shipping, port.point()});
}

void setSail(City port, const TradeLine& line) {
  StoryInfo& story = port.story();
  const std::vector<MapPoint> path = getRoutePoints(story, line.id);
  if (path.empty()) return;
  addAction(story, actionStyle::tradeVoyage, static_cast<double>(path.size()),
            encode(TradeVoyage{port->ID, line.id, line.influence, line.hero, path}));
  addMutingInfo(story,
                {"【" + port.Name() + "】的航线【" + line.name + "】开始运营。", noteTopic::shipping, port.point()});
}

void payTax(City port, TradeLine& line, Hero captain) {
  const Influence faction = port.influence();
  const double due = std::min<double>(line.cash, std::ceil(roundTo(getPay2Ship(captain, port) * line.cash, 6)));
  const double tax = settleMoney(faction, moneyAccount::tradingTax, due, {.city = port->ID, .name = line.name});
  line.cash -= tax;
  setCityData2Value(getCapital2Area(port), &CityYear::tv, tax);
  report(port, line, "月交税款", tax, "两，由船队自身资金支付。");
}

void shareGreatestStock(City giver, const std::vector<City>& ports) {
  const Stock& market = getCityStore(giver);
  if (market.empty()) return;
  const auto [good, count] = *std::ranges::max_element(market, {}, &std::pair<Id, double>::second);
  if (!(getSpecialitySell2Standard(giver, good) > plentifulRatio)) return;
  const double share = std::floor(ratio(std::floor(count / 2), static_cast<double>(ports.size() - 1)));
  for (City other : ports) {
    if (other == giver) continue;
    setCityStore2Name(giver, good, -share);
    setCityStore2Name(other, good, share);
  }
}

void exchangeGoods(City port, Id route) {
  const std::vector<City> own = filtered(getPortsOfCall(port.story(), route),
                                         [port](City call) { return call->InfluenceID == port->InfluenceID; });
  for (City giver : own) shareGreatestStock(giver, own);
}

}  // namespace

void refreshTradeShip(City port) {
  if (!port.isMatchCityLook(Look::tradeShipPort) || !isCity2Player(port)) return;
  for (const TradeLine& line : port->extra.trade_ship)
    if (!findVoyage(port, line.id)) setSail(port, line);
}

void refreshMonthMoney2TradeShip(City port) {
  if (!keepsLines(port) || !isCity2Player(port)) return;
  for (TradeLine& line : port.edit().extra.trade_ship) {
    const Hero captain = port.story().heroes[line.hero];
    report(port, line, "耗金", transfer(line.cash, port.edit().extra.money, getMonthMoney2Ship(captain, line)), "两。");
    payTax(port, line, captain);
    const double food = settleFood(port.influence(), foodAccount::shipping, getFood2Ship(captain, line),
                                   {.city = port->ID, .name = line.name});
    report(port, line, "耗粮", food, "石，由官府军粮支付。");
    exchangeGoods(port, line.id);
  }
}

void refreshSeasonMoney2TradeShip(City port) {
  if (!keepsLines(port)) return;
  for (TradeLine& line : port.edit().extra.trade_ship) {
    const double repairs = getSeasonMoney2Ship(port.story().heroes[line.hero], line);
    report(port, line, "支付维护费", transfer(line.cash, port.edit().extra.money, repairs), "两，由船队自身资金支付。");
  }
}
