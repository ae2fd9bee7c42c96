#include "realm/affairs/actions/trade_voyage.hpp"

#include <algorithm>
#include <cmath>

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "base/numbers.hpp"
#include "realm/affairs/actions/process.hpp"
#include "realm/affairs/trade/ship_lines.hpp"
#include "realm/affairs/trade/ship_values.hpp"
#include "realm/world/city/statistics.hpp"
#include "realm/world/city/treasury.hpp"
#include "realm/world/common/reports.hpp"
#include "store/kinds.hpp"
#include "store/map_event.hpp"
#include "store/story.hpp"

void TradeVoyage::fields(Fields& f) {
  using Self = TradeVoyage;
  F(city, "city"), F(line, "influence_trade_ship"), F(influence, "influence"), F(hero, "hero"), F(path);
}

namespace {

int drawPointsOfTheDay(StoryInfo& story, const TradeLine& line) {
  const double speed = std::max(0.0, getSpeed2Ship(story.heroes[line.hero], line));
  const bool isFairWind = story.random.chance(speed - std::floor(speed));
  return toInt(std::floor(speed) + isFairWind);
}

MapPoint keepOnMap(const StoryInfo& story, MapPoint point) {
  const double width = 1.0 * story.config->MoveColumns * story.config->MoveUnitWidth;
  const double height = 1.0 * story.config->MoveRows * story.config->MoveUnitHeight;
  return {std::max(0.0, std::min(point.x, width)), std::max(0.0, std::min(point.y, height))};
}

void sail(Action action, TradeVoyage voyage, int points) {
  StoryInfo& story = action.story();
  action.edit().Days -= points;
  std::vector<MapPoint>& path = voyage.path;
  if (points == 0 || path.empty()) return;

  const std::size_t passed = std::min<std::size_t>(points, path.size());
  MapEvent sailed{.kind = MapEvent::sailed, .who = action->ID};
  for (std::size_t i = 0; i <= passed && i < path.size(); ++i) sailed.way.push_back(keepOnMap(story, path[i]));
  if (sailed.way.size() > 1) story.news.events.push_back(std::move(sailed));
  path.erase(path.begin(), path.begin() + passed);
  action.Content(encode(voyage));
}

void comeHome(City port, TradeLine line) {
  const std::vector<City> customers = getCustomers(port.influence(), line.id);
  const double income = drawFromTreasuries(customers, getVoyageProceeds(port, line), sumOfTreasuries(customers));
  if (!(income > 0)) return;
  line.income += income;
  line.cash += income;
  setTradeShip(port, line);
  setCityData2Value(port, &CityYear::tr, income);

  const TradeShipRow& route = port.story().reference.influence_trade_ship[line.id];
  addMutingInfo(port.influence(),
                {"航线【" + route.Name + "】已完成，获得金钱" + doNumber(income) + "两。", noteTopic::shipping});
}

}  // namespace

void refreshTradeLine(Action action) {
  StoryInfo& story = action.story();
  TradeVoyage voyage = decode<TradeVoyage>(action->Content);
  const City port = cityOfFaction(story, voyage.city, voyage.influence);
  const TradeLine* line = getLine2Ship(port, voyage.line);
  // Without a captain the fleet lies at anchor until it gets a new one or is dismissed.
  if (action->Days > 0 && isTrade2ShipRunningEnabled(port, voyage.line))
    sail(action, std::move(voyage), drawPointsOfTheDay(story, *line));
  if (line && action->Days > 0) return;
  deleteAction(action);
  if (line) comeHome(port, *line);
}
