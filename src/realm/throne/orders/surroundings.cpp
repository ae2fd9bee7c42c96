#include "realm/throne/orders/surroundings.hpp"

#include "base/lists.hpp"
#include "realm/affairs/map/fog.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/city/combat.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/ways/nearest.hpp"
#include "store/story.hpp"

namespace {

std::vector<Army> nearestFirst(std::vector<Army> armies, City city) {
  std::ranges::stable_sort(armies, {}, [city](Army army) { return distance(city.point(), army.point()); });
  return armies;
}

}  // namespace

bool isOwnQuarters(City city, City other) {
  return other && other != city && other->InfluenceID == city->InfluenceID && isOnMap(other) && isEnterableCity(other);
}

std::vector<City> getOwnQuarters(City city) {
  if (!city.influence()) return {};
  std::vector<City> quarters =
      filtered(getInfluenceCity(city.influence()), [city](City one) { return isOwnQuarters(city, one); });
  std::ranges::stable_sort(quarters, {}, [city](City one) {
    return std::pair(!one.isMatchCityLook(Look::mainCity), distance(city.point(), one.point()));
  });
  return quarters;
}

std::vector<Army> getOwnFieldArmies(City city) {
  const auto isInField = [](Army army) { return isMilitary(army) && isOnMap(army); };
  return nearestFirst(filtered(getInfluenceArmy(city.influence()), isInField), city);
}

std::vector<Army> getHostileArmies(City city) {
  const auto isTarget = [=](Army army) {
    return isOnMap(army) && isAttackEnabled2Army(city, army) && !isMasked(city.story(), army.point());
  };
  return nearestFirst(city.story().armies.where(isTarget), city);
}

int getUnseenMarchDays(MapPoint from, MapPoint to) {
  constexpr double pace = 100;
  return toInt(std::ceil(distance(from, to) / pace));
}
