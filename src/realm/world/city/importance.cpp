#include "realm/world/city/importance.hpp"

#include "base/lists.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/faction/faction.hpp"

std::vector<City> byImportance(std::vector<City> cities) {
  const auto weight = [](City city) { return std::tuple(isCapital(city), isCapital2Area(city), double{city->People}); };
  std::ranges::stable_sort(cities, std::greater(), weight);
  return cities;
}

City getFirstCity(Influence faction) {
  const std::vector<City> cities = filtered(getInfluenceCity(faction, Look::mainCity), isEnterableCity);
  return cities.empty() ? City() : byImportance(cities).front();
}
