#include "realm/trade/ship_lines.hpp"

#include <algorithm>

#include "realm/actions/styles.hpp"
#include "realm/actions/trade_voyage.hpp"
#include "realm/common/ledgers.hpp"
#include "realm/faction/faction.hpp"
#include "realm/goods/stocks.hpp"
#include "store/story.hpp"

namespace {

void payOff(City port, const TradeLine& line) {
  settleMoney(port.influence(), moneyAccount::businessSell, line.cash, {.city = port->ID, .note = line.name});
  port.ArmyCount(port->ArmyCount + line.crew);
  for (const auto& [ship, count] : line.need) setCitySpeciality2Name(port, ship, count);
}

}  // namespace

const TradeLine* getLine2Ship(City port, Id route) {
  const std::vector<TradeLine>& lines = port->extra.trade_ship;
  const auto found = std::ranges::find(lines, route, &TradeLine::id);
  return found == lines.end() ? nullptr : &*found;
}

void setTradeShip(City port, const TradeLine& line) {
  for (TradeLine& known : port.edit().extra.trade_ship)
    if (known.id == line.id) known = line;
}

std::string getFleetName(const StoryInfo& story, const TradeLine& line) {
  const Hero captain = story.heroes[line.hero];
  return captain ? captain.FullName() + "船队" : "";
}

void dismissTradeShip(City port, Id route) {
  std::vector<TradeLine>& lines = port.edit().extra.trade_ship;
  if (const auto line = std::ranges::find(lines, route, &TradeLine::id); line != lines.end()) {
    payOff(port, *line);
    lines.erase(line);
  }
  for (Action voyage : port.story().styleActions.of(actionStyle::tradeVoyage))
    if (decode<TradeVoyage>(voyage->Content).line == route) port.story().actions.remove(voyage);
}

void dismissAllTradeShip(City port) {
  while (!port->extra.trade_ship.empty()) dismissTradeShip(port, port->extra.trade_ship.front().id);
}
