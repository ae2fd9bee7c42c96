#include "realm/world/city/neighbours.hpp"

#include "base/lists.hpp"
#include "realm/world/city/place.hpp"
#include "store/cities.hpp"
#include "store/story.hpp"

std::vector<City> getNearCity(City city) {
  std::vector<City> neighbours;
  neighbours.reserve(city->NearCity.size());
  for (Id id : city->NearCity)
    if (const City other = city.story().cities[id]; other && id != city->ID) neighbours.push_back(other);
  return neighbours;
}

std::vector<City> getNearCity2(City city) {
  return filtered(getNearCity(city), [&](City other) { return other->InfluenceID != city->InfluenceID; });
}

std::vector<City> getOwnNearMainCity(City city) {
  return filtered(getNearCity(city), [&](City other) { return isOwnMainCity(city, other); });
}

bool isNearCity(City city, Id other) { return other && other != city->ID && contains(city->NearCity, other); }

void findNeighbours(City city) {
  constexpr double reach = 1000;
  if (!isAnyLook(city, {Look::mainCity, Look::garrisonOrPostHouse}) && !isNewBuilding(city)) return;
  std::vector<Id>& near = city.edit().NearCity;
  near.clear();
  for (City other : getAllCity(city.story(), Look::mainCity))
    if (other->ID != city->ID && distance(city.point(), other.point()) <= reach) near.push_back(other->ID);
  setNewCityToNearCity(city);
}

void setNewCityToNearCity(City city) {
  for (City other : getNearCity(city)) addOnce(other.edit().NearCity, city->ID);
  if (city.isMatchCityLook(Look::monument)) city.edit().NearCity.clear();
}
