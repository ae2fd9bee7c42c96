#include "realm/affairs/soldiering/shelter.hpp"

#include "realm/world/city/garrison.hpp"
#include "realm/world/city/siege.hpp"
#include "realm/world/city/transfer.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/ways/nearest.hpp"
#include "store/cities.hpp"
#include "store/story.hpp"

namespace {

City findQuarters(Influence faction, City goal, City home) {
  if (!faction) return {};
  const City place = goal ? goal : home;
  if (!place) return getSeatOrAnyCity(faction);
  if (place->InfluenceID == faction->ID && isOpenToArmies(place)) return place;
  return getNearestCity(place.story(), place.point(), {Look::mainCity, faction->ID, place->ID});
}

}  // namespace

bool isOpenToArmies(City city) { return !isSurround(city) && !isDeter(city); }

double settlePeople(City city, double men) {
  if (men <= 0) return 0;
  const double before = city->People;
  city.People(before + men);
  return men - std::max(0.0, city->People - before);
}

void settleAround(City refuge, double men) {
  double homeless = settlePeople(refuge, men);
  if (homeless <= 0) return;
  for (Id faction : {Id(refuge->InfluenceID), Id()})
    for (const CityDistance& next :
         getNearestCityFromPosition(refuge.story(), refuge.point(), {Look::mainCity, faction}))
      homeless = settlePeople(next.city, homeless);
}

Troops getTroops(City city) { return {city->ArmyCount, city->NormalSoldier, city->HurtSoldier}; }

void quarter(City city, Troops troops) {
  troops.garrison -= addToGarrison(city, troops.garrison);
  transfer(troops.reserves, city.edit().NormalSoldier, troops.reserves);
  transfer(troops.wounded, city.edit().HurtSoldier, troops.wounded);
  settleAround(city, troops.all());
}

City receiveTroops(StoryInfo& story, Id faction, Troops troops, City goal, City home) {
  const City quarters = findQuarters(story.influences[faction], goal, home);
  if (quarters) quarter(quarters, troops);
  else settleAround(home ? home : goal ? goal : getRandomMainCity(story), troops.all());
  return quarters;
}
