#include "realm/affairs/battle/combatant.hpp"

#include "realm/world/army/army.hpp"
#include "realm/world/army/reach.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/ways/nearest.hpp"
#include "store/armies.hpp"

bool Combatant::isPlayers() const { return factionID() && factionID() == story().config->InfluenceID; }

MapPoint Combatant::point() const { return isCity ? city.point() : getArmyPosition(army); }

double Combatant::men() const { return !*this ? 0 : isCity ? getArmyCount2Defense(city) : getArmyCount(army); }

std::vector<PostHolder> getPostHolders(Army army) {
  std::vector<PostHolder> holders{{army.Leader(), 0}, {army.Lieutenant(), 1}, {army.Counsellor(), 2}};
  std::erase_if(holders, [](const PostHolder& holder) { return !holder.hero; });
  return holders;
}

std::vector<Army> getArmiesAround(const StoryInfo& story, MapPoint point, double radius) {
  std::vector<Army> near = getArmiesNear(story, point, radius);
  std::erase_if(near, [](Army army) { return !isOnMap(army); });
  return near;
}

std::vector<Army> getEnemiesInRange(Army army) {
  std::vector<Army> near = getArmiesNear(army.story(), army.point(), getArmyAttackRange2(army), army->InfluenceID);
  std::erase_if(near, [army](Army other) { return !isOnMap(other) || !isAttackEnabled2Army(army, other); });
  return near;
}

std::vector<City> getCitiesAround(const StoryInfo& story, MapPoint point, double radius) {
  std::vector<City> near;
  for (const auto tile : getCitiesOfTilesAround(story, point, radius))
    for (const PlacedCity& place : tile)
      if (distance(point, place.point) <= radius) near.push_back(place.city);
  return near;
}
