#include "realm/world/army/sites.hpp"

#include "base/lists.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/ways/grid.hpp"
#include "realm/world/ways/nearest.hpp"
#include "store/story.hpp"

namespace {

constexpr double roomBetweenPasses = 300;
constexpr int mostOpenSidesOfPass = 6;

// Those who only pass by take up no room.
bool isOtherTeamWithin(Army team, MapPoint spot, double room) {
  for (Army other : team.story().armies.all())
    if (other != team && other->MovePath.empty() &&
        isArmyType(other, {armyType::builders, armyType::buildingSite, Id()}) && distance(other.point(), spot) < room)
      return true;
  return false;
}

bool isPlaceWithin(const StoryInfo& story, MapPoint spot, double room, std::optional<Look> group = {}) {
  for (City city : story.cities.all())
    if (isOnMap(city) && (!group || city.isMatchCityLook(*group)) && distance(city.point(), spot) < room) return true;
  return false;
}

// The terrain of the cells around the spot's, up to so many cells away. The spot's own is not among them.
std::string groundAround(const StoryInfo& story, MapPoint spot, int reach) {
  const MoveGrid grid = moveGrid(story);
  const int middle = getMoveIndex(story, spot);
  std::string ground;
  for (int row = -reach; row <= reach; ++row)
    for (int column = -reach; column <= reach; ++column)
      if (row != 0 || column != 0) ground += grid.code(middle + row * grid.columns + column);
  return ground;
}

bool isWrongGround(Army team, MapPoint spot) {
  const StoryInfo& story = team.story();
  if (team->extra.building_type == placeLook::builtPort) return !contains(groundAround(story, spot, 1), terrain::water);
  if (team->extra.building_type == placeLook::builtPass) {
    const auto openSides = std::ranges::count_if(groundAround(story, spot, 1), terrain::isPassable);
    return openSides == 0 || openSides > mostOpenSidesOfPass;
  }
  return !isMoveBlock(story, spot) || isWaterBlock(story, spot);
}

bool isTooClose(Army team, Id look, MapPoint spot) {
  const double room = getRoomAround(team.story(), look);
  return isPlaceWithin(team.story(), spot, room) || isOtherTeamWithin(team, spot, room) ||
         (look == placeLook::builtPass && isPlaceWithin(team.story(), spot, roomBetweenPasses, Look::pass));
}

bool suitsFacility(Army team, Id look, MapPoint spot) {
  const StoryInfo& story = team.story();
  const LookCondition& condition = story.reference.city_look[look].Content.condition;
  const char underfoot = getBlockNumber(story, spot);
  const std::string block = groundAround(story, spot, 2) + underfoot;
  if (!condition.matrix.empty() && condition.matrix.front() != underfoot) return false;
  if (!condition.no_25matrix.empty() && contains(block, condition.no_25matrix.front())) return false;
  if (!condition.yes_25matrix.empty() && !contains(block, condition.yes_25matrix.front())) return false;
  const double room = getRoomAround(story, look);
  return !isOtherTeamWithin(team, spot, room) && !isPlaceWithin(story, spot, room);
}

}  // namespace

double getRoomAround(const StoryInfo& story, Id look) {
  // The land is so densely settled that with more room around them towns and works would find no place near most cities.
  constexpr double usual = 180;
  return isFacilityLook(look) ? story.reference.city_look[look].Content.condition.space : usual;
}

bool isFitBuildingSite(Army team, Id look, MapPoint spot) {
  if (isFacilityLook(look)) return suitsFacility(team, look, spot);
  return !isWrongGround(team, spot) && !isTooClose(team, look, spot) && !isWaterBlock(team.story(), spot);
}
