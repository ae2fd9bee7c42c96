#include "realm/world/city/census.hpp"

#include "base/lists.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/production.hpp"
#include "realm/world/city/statistics.hpp"
#include "store/story.hpp"
#include "store/turn_state.hpp"

void takeCityCensus(StoryInfo& story) {
  AfterInfo& info = story.turn.nAfterInfo;
  info.city_produce.clear();
  info.city_produce.reserve(story.cities.size());
  info.market_city.clear();
  for (City city : story.cities.all()) {
    if (!city.isMatchCityLook(Look::withoutOutput) && isWorking(city))
      info.city_produce[city->ID] = getCityProduceValue2(city);
    if (!city.isMatchCityLook(Look::market)) continue;
    if (const City parent = isAttachedCity(city); parent && isCity2Player(parent))
      addOnce(info.market_city, parent->ID);
  }
}

void openCityRecords(StoryInfo& story) {
  for (City city : story.cities.all()) setCityData(city, getCountedPlaces(city));
}

double getRoundProduceValue(City city) {
  const double* value = city.story().turn.nAfterInfo.city_produce.find(city->ID);
  return value ? *value : 0;
}

std::vector<City> getCountedPlaces(City city) {
  std::vector<City> places = getAttachedCity(city);
  for (const Area2Row& subRegion : city.story().reference.area2) {
    if (subRegion.Capital != city->ID) continue;
    for (City place : city.story().areaCities.view(subRegion.ID))
      if (!place->BuildingID && !place.isMatchCityLook(Look::mainCity)) places.push_back(place);
  }
  return places;
}
