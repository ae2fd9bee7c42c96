#include "realm/world/faction/resources.hpp"

#include <unordered_map>

#include "base/lists.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/goods/stocks.hpp"
#include "store/story.hpp"

namespace {

bool storesGoods(City city) { return !city.isMatchCityLook(Look::townOrVillage); }

std::vector<City> getStoringCities(Influence faction) { return filtered(getInfluenceCity(faction), storesGoods); }

void drain(const std::vector<City>& cities, Id good, double owed) {
  for (City city : cities) {
    if (owed <= 0) return;
    const double taken = std::min(owed, getCitySpecialityCount2Name(city, good));
    if (taken > 0) setCitySpeciality2Name(city, good, -taken);
    owed -= taken;
  }
}

}  // namespace

Stock getInfluenceResource(Influence faction) {
  // A great realm holds hundreds of goods in hundreds of places: too many to search the sum for each.
  std::vector<std::pair<Id, double>> totals;
  std::unordered_map<Id, std::size_t> places;
  for (City city : getStoringCities(faction))
    for (const auto& [good, count] : getCitySpeciality(city)) {
      const auto [place, isNew] = places.try_emplace(good, totals.size());
      if (isNew) totals.emplace_back(good, 0);
      totals[place->second].second += count;
    }
  Stock sum;
  for (const auto& [good, count] : totals) sum[good] = count;
  return sum;
}

double getInfluenceResource2Name(Influence faction, Id good) {
  if (!faction) return 0;
  return sumOf(faction.story().influenceCities.view(faction->ID),
               [&](City city) { return storesGoods(city) ? getCitySpecialityCount2Name(city, good) : 0; });
}

void setInfluenceResource2Name(Influence faction, Id good, double amount) {
  if (amount < 0) drain(getStoringCities(faction), good, -amount);
  if (amount > 0)
    if (const City city = faction.story().random.pickCentred(getInfluenceCity(faction, Look::mainCity)))
      setCitySpeciality2Name(city, good, amount);
}

void useInfluenceResource2Names(Influence faction, const Stock& bundle) {
  if (bundle.empty()) return;
  const std::vector<City> cities = getStoringCities(faction);
  for (const auto& [good, count] : Stock(bundle)) drain(cities, good, count);  // the bundle may be a city's own stock
}

Id getLackingResource(Influence faction, const Stock& bundle) {
  for (const auto& [good, count] : bundle)
    if (getInfluenceResource2Name(faction, good) < count) return good;
  return {};
}

City isStrengthProduce(Influence faction, Id good) {
  if (!good) return {};
  for (const auto& [workshop, assigned] : faction->extra.strength_produce) {
    if (assigned != good) continue;
    if (const City city = faction.story().cities[workshop]; city && city->InfluenceID == faction->ID) return city;
  }
  return {};
}

Id getStrengthProduce(Influence faction, Id workshop) {
  const Id* good = faction->extra.strength_produce.find(workshop);
  return good ? *good : Id();
}

void setStrengthProduce(Influence faction, Id workshop, Id good) {
  faction.edit().extra.strength_produce[workshop] = good;
}
void removeStrengthProduce(Influence faction, Id workshop) { faction.edit().extra.strength_produce.erase(workshop); }

void addUseSpeciality(Influence faction, Id good) {
  constexpr std::size_t remembered = 10;
  if (!good) return;
  std::vector<Id>& recent = faction.edit().extra.common_speciality;
  std::erase(recent, good);
  recent.insert(recent.begin(), good);
  if (recent.size() > remembered) recent.resize(remembered);
}

double getInfluenceBusinessCount(Influence faction, Id house, Dealing kind) {
  const Dealings* dealings = faction->extra.influence_business_count.find(house);
  if (!dealings) return -1;
  return kind == Dealing::sell ? dealings->sell : dealings->buy;
}

void setInfluenceBusinessCount(Influence faction, Id house, Dealing kind, double count) {
  if (!house) return;
  Dealings& dealings = faction.edit().extra.influence_business_count[house];
  (kind == Dealing::sell ? dealings.sell : dealings.buy) += count;
}

std::vector<Id> getInfluenceEngineering(Influence faction) {
  std::vector<Id> works;
  for (City city : getInfluenceCity(faction, Look::mainCity))
    if (city->extra.city_engineering) works.push_back(city->extra.city_engineering);
  return works;
}

bool isEngineeringDone(Influence faction, Id work) {
  return !work || std::ranges::any_of(getInfluenceCity(faction),
                                      [&](City city) { return city->extra.city_engineering == work; });
}
