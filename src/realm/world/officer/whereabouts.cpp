#include "realm/world/officer/whereabouts.hpp"

#include "base/lists.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/ways/nearest.hpp"
#include "store/officers.hpp"

namespace {

City mainCityOf(City place) {
  const City parent = isAttachedCity(place);
  return parent ? parent : getCapital2Area(place);
}

}  // namespace

City getCity2Position(Hero hero) {
  const City place = hero.story().cities[hero->Position];
  if (!place) return {};
  for (Look group : {Look::mainCity, Look::landmark, Look::academy, Look::mineOrFieldWorks})
    if (place.isMatchCityLook(group)) return place;
  return mainCityOf(place);
}

City getWhereabouts(Hero hero) { return getMainCity(hero.story().cities[hero->Position]); }

City getCity2Place(Hero hero) {
  const City place = hero.story().cities[hero->Place];
  if (!place) return {};
  if (const City behindPass = isPassMainCity(place)) return behindPass;
  return place.isMatchCityLook(Look::mainCity) ? place : mainCityOf(place);
}

std::string getFullPlace(Hero hero) {
  const City city = getCity2Place(hero);
  if (!city) return "";
  const std::string& district = getCityAreaName(city);
  return district.empty() ? city.Name() : district + "·" + city.Name();
}

MapPoint getHeroPosition(Hero hero) {
  if (const City city = getCity2Position(hero)) return city.point();
  if (const Army army = isJoinArmy(hero)) return getArmyPosition(army);
  return {};
}

Army isJoinArmy(Hero hero) { return getArmy2Hero(hero.story(), hero->ID); }

Army isPrisoner2Army(Hero hero) { return hero->ID ? hero.story().captiveArmies.first(hero->ID) : Army(); }

Army getArmyAround(Hero hero) {
  const Army own = isJoinArmy(hero);
  return own ? own : isPrisoner2Army(hero);
}

void leaveCaptors(Hero hero) {
  const Army escort = isPrisoner2Army(hero);
  if (!escort) return;
  escort.captive_hero(filtered(*escort->extra.captive_hero, [&](Id captive) { return captive != hero->ID; }));
  hero.Position(getNearestCity(hero.story(), getArmyPosition(escort), {Look::mainCity})->ID);
}
