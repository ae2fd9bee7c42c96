#include "realm/world/city/attached.hpp"

#include <algorithm>
#include <cmath>

#include "store/cities.hpp"
#include "store/story.hpp"

City isAttachedCity(City city) { return city->BuildingID ? city.story().cities[city->BuildingID] : City(); }

City getMainCity(City city) {
  const City parent = isAttachedCity(city);
  return parent ? parent : city;
}

std::string getFullName(City place) {
  const City parent = isAttachedCity(place);
  return (parent ? parent.Name() + "·" : "") + place.Name();
}

City isPassMainCity(City city) { return city->extra.pass_main ? city.story().cities[city->extra.pass_main] : City(); }

std::vector<City> getUpperCity(City city) {
  if (!city->ID) return {};
  return city.story().cities.where([&](City place) { return place->extra.upper_city == city->ID; });
}

std::vector<City> getAttachedCity(City city) {
  return city->ID ? city.story().attachedCities.of(city->ID) : std::vector<City>();
}

std::vector<City> getAttachedCity(City city, Look group) {
  return city->ID ? getAllCity2Attached(city.story(), group, city->ID) : std::vector<City>();
}

std::vector<City> getAttachedCity2Main(City city) { return getAttachedCity(getMainCity(city)); }

std::vector<City> getAttachedCity2Main(City city, Look group) { return getAttachedCity(getMainCity(city), group); }

std::vector<City> getCityDefense2City(City city) { return getAttachedCity(city, Look::outpost); }
