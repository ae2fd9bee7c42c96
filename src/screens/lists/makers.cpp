#include "screens/lists/makers.hpp"

#include "base/list_text.hpp"
#include "base/lists.hpp"
#include "realm/city/attached.hpp"
#include "realm/city/buildings.hpp"
#include "realm/city/place.hpp"
#include "realm/faction/faction.hpp"
#include "realm/faction/resources.hpp"
#include "realm/goods/lines.hpp"
#include "realm/orders/site_work.hpp"
#include "screens/city/sites.hpp"
#include "store/story.hpp"

namespace {

using Workshops = std::vector<const CityLookRow*>;

// What a town makes stays with its people.
bool makesForRealm(City place, Id good) {
  return isWorking(place) && isHaveCitySpeciality2Produce(place, good) && !place.isMatchCityLook(Look::townOrVillage);
}

Workshops getWorkshops(const StoryInfo& story, Id good) {
  Workshops all = story.reference.city_look.where([good](const CityLookRow& look) {
    return look.Content.condition.money > 0 && contains(look.Content.effect.speciality, good);
  });
  std::ranges::stable_sort(all, {}, [](const CityLookRow* look) { return look->Content.condition.money; });
  return all;
}

const CityLookRow* findBuildable(City city, const Workshops& workshops) {
  const std::vector<Id> slots = getCitySlots(city);
  const std::vector<City> plots = filtered(getAttachedCity(city), isVacantPlot);
  for (const CityLookRow* look : workshops) {
    const auto suits = [look](City plot) { return isMeantFor(plot, *look); };
    const bool hasSite = contains(slots, look->ID) || std::ranges::any_of(plots, suits);
    if (hasSite && hasGrownFor(city, look->ID) && !getCityBuilding(city, look->ID)) return look;
  }
  return nullptr;
}

}  // namespace

std::string describeMakers(Influence faction, Id good) {
  std::vector<std::string> makers;
  for (City place : getInfluenceCity(faction))
    if (makesForRealm(place, good)) addOnce(makers, getMainCity(place).Name());
  if (!makers.empty()) return shortList(makers, "处", 3) + "出产";
  const Workshops workshops = getWorkshops(faction.story(), good);
  for (City city : getInfluenceCity(faction, Look::mainCity))
    if (const CityLookRow* look = findBuildable(city, workshops)) return "可在" + city.Name() + "建" + look->Level;
  if (workshops.empty()) return "境内无处可产，可设自动采购";
  const std::vector<Id> builtByTeams = getSiteLooks(faction.story());
  for (const CityLookRow* look : workshops)
    if (contains(builtByTeams, look->ID)) return "可派工程队建" + look->Level;
  const auto first = workshops.begin(), last = first + std::min<std::ptrdiff_t>(workshops.size(), 2);
  return listText(Workshops(first, last), [](const CityLookRow* look) { return look->Level; }) +
         "所产，境内尚不能建，可设自动采购";
}

std::string describeMakersOfLacking(Influence faction, const Stock& wanted) {
  constexpr std::size_t mostLines = 3;
  std::vector<std::string> lines;
  for (const auto& [good, count] : wanted)
    if (lines.size() < mostLines && getInfluenceResource2Name(faction, good) < count)
      lines.push_back(good.text() + "：" + describeMakers(faction, good));
  return join(lines, "\n");
}
