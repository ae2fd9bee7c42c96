#include "realm/affairs/map/landmarks.hpp"

#include <algorithm>

#include "base/lists.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/common/game_rules.hpp"
#include "store/story.hpp"

namespace {

// The values of a row's isShow; any higher one is optional.
enum Display { optionalScenery, scenery, always, alwaysToo };

bool isBuilt(const StoryInfo& story, const ViewWork& work) {
  if (!work.city_id || !work.engineering || work.path.empty()) return false;
  if (work.city_id == greatWallCode && isGreatWall(story)) return true;
  if (const City city = story.cities[work.city_id]) return city->extra.city_engineering == work.engineering;
  return contains(story.config->rules.express_way, work.city_id);
}

const std::string& pathOf(const StoryInfo& story, const ViewRow& view) {
  const ViewSettings& settings = view.Click;
  for (const ViewWork* work :
       {&settings.engineering3, &settings.engineering2, &settings.engineering1, &settings.engineering})
    if (isBuilt(story, *work)) return work->path;
  return view.Path;
}

bool belongsToGame(const StoryInfo& story, const ViewRow& view) {
  const GameRules& rules = story.config->rules;
  if (rules.eliminate_harm.find(view.ID) || contains(view.Click.no_show, story.config->ID)) return false;
  if (view.Click.city_station2 && !contains(rules.express_way, view.Click.city_station2)) return false;
  return view.Events.empty() || compareArray(view.Events, story.player()->Events);
}

}  // namespace

std::vector<Landmark> getLandmarks(const StoryInfo& story, bool fullView, std::uint64_t seed) {
  Random chance;
  chance.state = seed;
  std::vector<Landmark> landmarks;
  for (const ViewRow& view : story.reference.view) {
    const double luck = chance.unit() * 100;  // for every row, so that one's coming or going changes no other
    const bool certain = view.isShow >= scenery && view.isShow <= alwaysToo;
    if (!certain && luck >= view.Probability) continue;
    if ((view.isShow < always && !fullView) || !belongsToGame(story, view)) continue;
    landmarks.push_back({.id = view.ID,
                         .name = view.Name,
                         .point = {1. * view.PositionX, 1. * view.PositionY},
                         .look = pathOf(story, view),
                         .level = getLevelValue2CityDefense(story.cities[view.Click.city_id]),
                         .lower = view.isShow == scenery});
  }
  std::ranges::stable_sort(landmarks, {}, [](const Landmark& landmark) { return landmark.point.y; });
  return landmarks;
}
