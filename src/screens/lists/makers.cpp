#include "screens/lists/makers.hpp"

#include "base/list_text.hpp"
#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/city/attached.hpp"
#include "realm/city/buildings.hpp"
#include "realm/faction/faction.hpp"
#include "realm/faction/resources.hpp"
#include "realm/goods/lines.hpp"
#include "realm/goods/making.hpp"
#include "realm/goods/speciality.hpp"
#include "realm/orders/site_work.hpp"
#include "realm/places/site.hpp"
#include "screens/city/sites.hpp"
#include "store/story.hpp"

namespace {

using Workshops = std::vector<const CityLookRow*>;

// What a town makes stays with its people.
bool makesForRealm(City place, Id good) {
  return isMakingGoods(place) && isHaveCitySpeciality2Produce(place, good) && !place.isMatchCityLook(Look::townOrVillage);
}

// What the realm has too little of for a round's output.
Id findMissingMaterial(City maker, Id good) {
  const double output = getSiteOutput(maker, good);
  for (const auto& [material, perUnit] : getSpecialityResource(maker.story(), getSpeciality(maker.story(), good)))
    if (getInfluenceResource2Name(maker.influence(), material) < std::ceil(perUnit * output)) return material;
  return {};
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

std::string describeWorkshopsToBuild(Influence faction, Id good) {
  const Workshops workshops = getWorkshops(faction.story(), good);
  for (City city : getInfluenceCity(faction, Look::mainCity))
    if (const CityLookRow* look = findBuildable(city, workshops)) return "可在" + city.Name() + "建" + look->Level;
  if (workshops.empty()) return "可设自动采购";
  const std::vector<Id> builtByTeams = getSiteLooks(faction.story());
  for (const CityLookRow* look : workshops)
    if (contains(builtByTeams, look->ID)) return "可派工程队建" + look->Level;
  return workshops.front()->Level + "所产，尚不能建，可设自动采购";
}

}  // namespace

std::string describeMakers(Influence faction, Id good, double missing) {
  const auto makes = [good](City place) { return makesForRealm(place, good); };
  const std::vector<City> makers = filtered(getInfluenceCity(faction), makes);
  if (makers.empty()) return describeWorkshopsToBuild(faction, good);
  std::vector<std::string> names;
  for (City place : makers) addOnce(names, getMainCity(place).Name());
  const std::string where = shortList(names, "处", 2);
  const std::vector<City> supplied = filtered(makers, [&](City place) { return !findMissingMaterial(place, good); });
  if (supplied.empty()) return where + "缺" + findMissingMaterial(makers.front(), good).text() + "，无从出产";
  const double output = sumOf(supplied, [good](City place) { return getSiteOutput(place, good); });
  const std::string made = where + "每旬产" + (output < 1 ? "不足一" : doNumber(std::floor(output))) + "份";
  const bool isEnough = output * roundsPerYear >= missing;
  return isEnough ? made : made + "，" + describeWorkshopsToBuild(faction, good);
}

std::string describeMakersOfLacking(Influence faction, const Stock& wanted) {
  constexpr std::size_t mostLines = 3;
  std::vector<std::string> lines;
  for (const auto& [good, count] : wanted)
    if (const double missing = count - getInfluenceResource2Name(faction, good);
        missing > 0 && lines.size() < mostLines)
      lines.push_back(good.text() + "：" + describeMakers(faction, good, missing));
  return join(lines, "\n");
}
