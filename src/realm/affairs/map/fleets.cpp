#include "realm/affairs/map/fleets.hpp"

#include "realm/affairs/actions/trade_voyage.hpp"
#include "realm/affairs/trade/ship_lines.hpp"
#include "realm/world/common/action_styles.hpp"
#include "store/actions.hpp"
#include "store/story.hpp"

std::vector<Fleet> getFleets(const StoryInfo& story) {
  std::vector<Fleet> fleets;
  for (Action voyage : getAction2Style(story, actionStyle::tradeVoyage)) {
    const auto course = decode<TradeVoyage>(voyage->Content);
    if (!course.line || course.path.empty()) continue;
    const City port = story.cities[story.reference.influence_trade_ship[course.line].CityID];
    const TradeLine* line = getLine2Ship(port, course.line);
    const auto next = course.path.size() > 1 ? std::optional(course.path[1]) : std::nullopt;
    fleets.push_back(
        {voyage->ID, course.line, port, course.path.front(), next, line ? getFleetName(story, *line) : ""});
  }
  return fleets;
}
