#include "realm/affairs/actions/engineering.hpp"

#include "realm/affairs/actions/process.hpp"
#include "realm/affairs/works/effects.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/common/reports.hpp"
#include "store/cities.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"

void EngineeringWork::fields(Fields& f) {
  using Self = EngineeringWork;
  F(city, "city"), F(influence, "influence"), F(running);
}

namespace {

constexpr int finishedWorksPicture = 147;

void finish(City city, const EngineeringRow& work) {
  const std::string gains = applyWorkEffect(work.Effect, {city.influence(), city, city->AreaID});
  city.edit().extra.city_engineering = work.ID;
  city.edit().extra.engineering_manager = {};
  const std::string& name = work.Name.empty() ? city.Name() : work.Name;
  addEvent(city.story(), "修建完成", name + "的工程已完成。" + gains, finishedWorksPicture);
}

}  // namespace

void refreshCityEngineering(Action action) {
  const StoryInfo& story = action.story();
  const City city = cityOfFaction(story, action->city, action->influence);
  const EngineeringRow* work = city && !isEngineeringDone(city) ? getCityEngineering2City(story, city->ID) : nullptr;
  if (work && decode<EngineeringWork>(action->Content).running > 0) countDown(action);
  if (work && action->Days > 0) return;
  deleteAction(action);
  if (work) finish(city, *work);
}
