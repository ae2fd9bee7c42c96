#include "realm/throne/orders/destinations.hpp"

#include "base/lists.hpp"
#include "base/ranking.hpp"
#include "realm/affairs/actions/travel.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/faction/faction.hpp"
#include "store/cities.hpp"
#include "store/story.hpp"

namespace {

// A building has no point of its own on the map.
double getDistanceInDays(City from, City to) { return getDays4Citys(getMainCity(from), getMainCity(to)); }

std::vector<City> nearestFirst(std::vector<City> places, City from) {
  removeFirst(places, from);
  std::ranges::stable_sort(places, {}, [from](City place) { return getDistanceInDays(from, place); });
  return places;
}

}  // namespace

std::vector<City> getOtherMainCities(City city) {
  return nearestFirst(getInfluenceCity(city.influence(), Look::mainCity), city);
}

std::vector<City> getOtherPlaces(City city) {
  const auto takesOfficers = [](City place) { return !isAttachedCity(place) && isEnterableCity2Hero(place); };
  std::vector<City> places = nearestFirst(filtered(getInfluenceCity(city.influence()), takesOfficers), city);
  putFirst(places, [](City place) { return place.isMatchCityLook(Look::mainCity); });
  return places;
}

int getDaysBetween(City from, City to) { return std::max(1, toInt(getDistanceInDays(from, to))); }

double getDaysTo(Hero hero, City goal) {
  if (hero->Position == goal->ID) return 0;
  return getDays2MoveCity(hero, getMainCity(hero.story().cities[hero->Position]), getMainCity(goal));
}
