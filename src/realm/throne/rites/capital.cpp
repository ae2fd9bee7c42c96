#include "realm/throne/rites/capital.hpp"

#include "base/lists.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/level.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/resources.hpp"
#include "store/kinds.hpp"

namespace {

constexpr double leastLevel = 8;
// Of lime, for the first attached place; the other materials are multiples of it. A city stores less than 100,000
// of a good, and two cities' kilns should be enough.
constexpr double lotOfMaterial = 5000;

struct CapitalEffect {
  Id capital;
  static void fields(Fields& f) { f("capital", &CapitalEffect::capital); }
};

double getScale(City city) { return std::sqrt(static_cast<double>(getAttachedCity(city).size())); }

Stock getMaterials(City city) {
  constexpr std::pair<const char*, double> lots[] = {{"砖块", 6}, {"粘土", 3}, {"木材", 2}, {"石灰", 1}};
  Stock materials;
  for (const auto& [good, count] : lots) materials.add(Id(good), std::ceil(count * lotOfMaterial * getScale(city)));
  return materials;
}

Requirements getRequirements(Influence faction, City city, const Stock& stock) {
  const double scale = getScale(city);
  const double reserves = sumOf(getCity2Area(city), [&](City place) {
    return place->InfluenceID == faction->ID ? static_cast<double>(place->NormalSoldier) : 0;
  });
  Requirements all{{"等级", leastLevel, static_cast<double>(getCityLevelValue(city)), "六级", getLevelName(city)},
                   {"人口", std::ceil(600000 + 50000 * scale), city->People},
                   {"繁荣", std::ceil(50000 + 10 * getMathSQRT(city->People)), getBoom(city)},
                   {"府郡兵役", std::ceil(100000 + 10000 * scale), reserves}};
  for (const auto& [good, count] : getMaterials(city)) all.push_back({good.text(), count, stock.count(good)});
  return all;
}

}  // namespace

std::vector<CapitalSite> getCapitalSites(Influence faction) {
  const StoryInfo& story = faction.story();
  const Stock stock = getInfluenceResource(faction);
  Map<City> finishedIn;
  for (City city : getInfluenceCity(faction))
    if (city->extra.city_engineering) finishedIn[city->extra.city_engineering] = city;

  std::vector<CapitalSite> sites;
  for (const EngineeringRow& work : story.reference.city_engineering) {
    const City* place = finishedIn.find(work.ID);
    const City named = story.cities[decode<CapitalEffect>(work.Effect).capital];
    if (!named && !(place && place->isMatchCityLook(Look::mainCity))) continue;
    const City city = named ? named : *place;
    const Requirements requirements = getRequirements(faction, city, stock);
    CapitalSite::State state = areAllMet(requirements) ? CapitalSite::ready : CapitalSite::barred;
    if (!place) state = CapitalSite::workLacking;
    if (city->LevelID == cityLevel::capital) state = CapitalSite::raised;
    sites.push_back({&work, city, state, requirements});
  }
  return sites;
}

bool raiseCapital(Influence faction, Id work) {
  for (const CapitalSite& site : getCapitalSites(faction))
    if (site.work->ID == work && site.state == CapitalSite::ready) {
      useInfluenceResource2Names(faction, getMaterials(site.city));
      site.city.edit().LevelID = cityLevel::capital;
      return true;
    }
  return false;
}
