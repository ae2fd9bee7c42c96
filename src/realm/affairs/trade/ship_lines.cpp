#include "realm/affairs/trade/ship_lines.hpp"

#include <algorithm>

#include "realm/affairs/actions/trade_voyage.hpp"
#include "realm/affairs/trade/ship_values.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/goods/stocks.hpp"
#include "store/story.hpp"
#include "store/whole_json.hpp"

namespace {

void payOff(City port, const TradeLine& line) {
  settleMoney(port.influence(), moneyAccount::businessSell, line.cash, {.city = port->ID, .note = line.name});
  port.ArmyCount(port->ArmyCount + line.crew);
  for (const auto& [ship, count] : line.need) setCitySpeciality2Name(port, ship, count);
}

}  // namespace

bool isHarbour(City place) { return isAnyLook(place, {Look::seaMarket, Look::tradeShipPort}); }

std::vector<MapPoint> getRoutePoints(const StoryInfo& story, Id route) {
  return decodeWhole<std::vector<MapPoint>>(story.reference.influence_trade_ship[route].Path);
}

std::vector<City> getPortsOfCall(const StoryInfo& story, Id route) {
  std::vector<City> ports;
  for (Id id : story.reference.influence_trade_ship[route].Citys)
    if (const City port = story.cities[id]) ports.push_back(port);
  return ports;
}

std::vector<TradeLine> getInfluenceTrade2Ship(Influence faction) {
  std::vector<TradeLine> lines;
  for (City port : getInfluenceCity(faction, Look::tradeShipPort))
    for (const TradeLine& line : port->extra.trade_ship)
      if (isTrade2ShipRunningEnabled(port, line.id)) lines.push_back(line);
  return lines;
}

Action findVoyage(City port, Id route) {
  for (Action voyage : port.story().styleActions.of(actionStyle::tradeVoyage))
    if (voyage->city == port->ID && decode<TradeVoyage>(voyage->Content).line == route) return voyage;
  return {};
}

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
