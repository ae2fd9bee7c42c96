#include "realm/affairs/actions/express_way.hpp"

#include <cmath>

#include "realm/affairs/actions/process.hpp"
#include "realm/affairs/works/effects.hpp"
#include "realm/world/common/game_rules.hpp"
#include "realm/world/common/reports.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"

void ExpressWayWork::fields(Fields& f) {
  using Self = ExpressWayWork;
  F(influence, "influence"), F(way, "city_station2");
}

namespace {

constexpr int expressWayPicture = 165;

void developTerminus(City city) {
  Random& random = city.story().random;
  city.edit().ShengYu += std::ceil(random.range(5, 8));
  for (CityValue value : cultureValues) city.edit().*value += std::ceil(random.range(3, 5));
}

}  // namespace

void refreshExpressWay(Action action) {
  StoryInfo& story = action.story();
  const auto work = decode<ExpressWayWork>(action->Content);
  const Influence builder = story.influences[work.influence];
  if (!builder || !work.way) return;
  setExpressWay(story, work.way);
  const ExpressWayRow* way = story.reference.city_station2.find(work.way);
  if (!way) return;
  for (Id end : {way->Start, way->End})
    if (const City city = cityOfFaction(story, end, builder->ID)) developTerminus(city);
  const std::string gains = applyWorkEffect(way->Effect, {builder});
  addEvent(story, "修建驰道", "驰道【" + way->Name + "】已修建完成。" + gains, expressWayPicture);
}
