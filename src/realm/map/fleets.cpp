/*
 * Lists the trading fleets at sea by decoding each voyage's content and looking up its line, home
 * port and captain.
 */
#include "realm/map/fleets.hpp"

#include "realm/actions/styles.hpp"
#include "realm/trade/ship_lines.hpp"
#include "store/actions.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"

namespace {

// Names just the two fields needed here, so the rest of a voyage's content is not read.
struct Course : Extra {  // of a voyage's content, what says where it is
  Id line;
  std::vector<MapPoint> path;
  static void fields(Fields& f) {
    using Self = Course;
    F(line);
    F(path);
  }
};

}  // namespace

std::vector<Fleet> getFleets(const StoryInfo& story) {
  std::vector<Fleet> fleets;
  for (Action voyage : getAction2Style(story, actionStyle::tradeVoyage)) {
    const Course course = decode<Course>(voyage->Content);
    // The path must hold a point, because its first one is taken as the fleet's position below.
    if (!course.line || course.path.empty()) continue;
    const City port = story.cities[story.reference.influence_trade_ship[course.line].CityID];
    // The port may no longer run this line; the fleet is still listed, but with an empty name.
    const TradeLine* line = getLine2Ship(port, course.line);
    const Hero captain = line ? story.heroes[line->hero] : Hero();
    fleets.push_back({voyage->ID, course.line, port, course.path.front(), captain ? captain.FullName() + "船队" : ""});
  }
  return fleets;
}
