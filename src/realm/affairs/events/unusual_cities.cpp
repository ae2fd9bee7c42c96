#include "realm/affairs/events/unusual_cities.hpp"

#include "base/number_text.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/city/granary.hpp"
#include "realm/world/city/harvest.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/faction.hpp"
#include "store/news.hpp"
#include "store/story.hpp"

namespace {

bool isWatched(City city) {
  return isOneOf<Id, Id>(city->LookID, {placeLook::metropolis, placeLook::city, placeLook::port});
}

std::string describeEvent(City city) {
  const CityEventRow* event = city.story().reference.city_event.find(city->EventID);
  return event && city->EventID != cityEvent::calm ? "正处于" + inRed(event->Event) + "中。" : "";
}

// Before a harvest all granaries are low: only those that will be empty by then are in danger.
std::string describeHunger(City city) {
  if (!isShortOfGrain(city)) return "";
  const double days = getCityFoodDays(city);
  if (days <= 0) return "百姓处于粮食" + inRed("饥荒") + "状态。";
  return "百姓处于" + inRed("濒临断粮") + "状态，存粮只能维持" + inGold(numberText(days)) + "天。";
}

}  // namespace

void doCityEventInfo(StoryInfo& story) {
  std::vector<News>& unusual = story.news.arrUnusualCity;
  unusual.clear();
  // First the cities with another trouble, then the emptiest.
  std::vector<City> watched = filtered(getInfluenceCity(story.player(), Look::mainCity), isWatched);
  std::ranges::stable_sort(watched, {},
                           [](City city) { return std::pair(describeEvent(city).empty(), getCityFoodDays(city)); });
  for (City city : watched)
    if (const std::string trouble = describeEvent(city) + describeHunger(city); !trouble.empty())
      unusual.push_back({.content = inGreen(city.Name()) + trouble, .point = city.point(), .html = true});
}
