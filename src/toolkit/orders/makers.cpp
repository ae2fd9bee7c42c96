#include "toolkit/orders/makers.hpp"

#include "base/list_text.hpp"
#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/affairs/governing/buildings.hpp"
#include "realm/affairs/governing/production.hpp"
#include "realm/affairs/governing/slots.hpp"
#include "realm/throne/army/site_work.hpp"
#include "realm/throne/places/site.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/goods/lines.hpp"
#include "realm/world/goods/speciality.hpp"
#include "store/story.hpp"

namespace {

using Workshops = std::vector<const CityLookRow*>;

// What a town makes stays with its people.
bool makesForRealm(City place, Id good) {
  return isMakingGoods(place) && isHaveCitySpeciality2Produce(place, good) &&
         !place.isMatchCityLook(Look::townOrVillage);
}

// How much of a good the realm's materials allow for in a round, and the one that allows for least.
struct Supply {
  double most = Amount::high;
  Id scarcest;
};
Supply getSupply(Influence faction, Id good) {
  Supply supply;
  for (const auto& [material, perUnit] : getSpecialityResource(faction.story(), getSpeciality(faction.story(), good)))
    if (const double most = ratio(getInfluenceResource2Name(faction, material), perUnit);
        perUnit > 0 && most < supply.most)
      supply = {most, material};
  return supply;
}

// Without those that are themselves built of more of it than the faction has.
Workshops getWorkshops(Influence faction, Id good) {
  const double stock = getInfluenceResource2Name(faction, good);
  Workshops all = faction.story().reference.city_look.where([=](const CityLookRow& look) {
    const auto& needs = look.Content.condition;
    return needs.money > 0 && contains(look.Content.effect.speciality, good) && needs.resource.count(good) <= stock;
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
  const Workshops workshops = getWorkshops(faction, good);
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
  const Supply supply = getSupply(faction, good);
  const double output = sumOf(makers, [&](City place) {
    const double made = getSiteOutput(place, good);
    return made <= supply.most ? made : 0;  // a batch is made whole or not at all
  });
  if (output <= 0 && supply.scarcest) return where + "缺" + supply.scarcest.text() + "，无从出产";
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
