#include "realm/army/departure.hpp"

#include "realm/army/army.hpp"
#include "realm/army/dismissal.hpp"
#include "realm/army/status.hpp"
#include "realm/army/troops.hpp"
#include "realm/officer/history.hpp"
#include "realm/ways/grid.hpp"
#include "realm/ways/nearest.hpp"
#include "realm/ways/routes.hpp"
#include "store/story.hpp"

namespace {

constexpr double cityHalfSide = 96;  // of the square that a city takes up on the map
constexpr std::size_t mostCellsToGate = 8;

// Not so a pond beside the city, or the far side of a river or a ridge: an army put there could never leave.
bool isShortWalkFrom(City city, const MoveGrid& grid, MoveCell cell) {
  const Route walk = findPath(city.story(), cell, grid.cellUnder(city.point()), {.player = false, .skip = 0});
  return !walk.empty() && walk.size() <= mostCellsToGate;
}

// The cells along the edge of a city on which an army can stand.
std::vector<MoveCell> cellsBeforeTheGates(const MoveGrid& grid, City city) {
  const MoveCell first = grid.cellUnder({city->PositionX - cityHalfSide, city->PositionY - cityHalfSide});
  const MoveCell last = grid.cellUnder({city->PositionX + cityHalfSide, city->PositionY + cityHalfSide});
  std::vector<MoveCell> cells;
  for (int x = first.x; x <= last.x; ++x)
    for (int y = first.y; y <= last.y; ++y) {
      const bool isOnEdge = x == first.x || x == last.x || y == first.y || y == last.y;
      if (isOnEdge && terrain::isPassable(grid.code(grid.indexOf({x, y}))) && isShortWalkFrom(city, grid, {x, y}))
        cells.push_back({x, y});
    }
  return cells;
}

void takeStartingPoint(Army army) {
  StoryInfo& story = army.story();
  const MoveGrid grid = moveGrid(story);
  const auto startOn = [&](MoveCell cell) {
    army.point(grid.cornerOf(cell));
    army.edit().extra.moved_position = {cell};
  };
  if (Route& route = army.edit().MovePath; !route.empty()) {
    startOn(route.front());
    route.erase(route.begin());
  } else if (const City city = army.CityPosition(); isOnMap(city)) {
    const std::vector<MoveCell> gates = cellsBeforeTheGates(grid, city);
    if (gates.empty()) army.point(city.point());
    else startOn(story.random.pick(gates));
  }
}

// Home while its faction holds that. When home was lost it goes on to its target, whoever holds it.
City firstChoiceOfRetreat(Army army) {
  const City home = army.story().cities[army->FromCity];
  const City target = army.story().cities[army->TargetCity];
  if (home) return home->InfluenceID == army->InfluenceID ? home : target;
  return target->InfluenceID == army->InfluenceID ? target : City();
}

Route routeOfRetreat(Army army, City city) {
  return findPath2(army.story(), army.point(), city.point(), {.player = isArmy2Player(army)});
}

// False when it has nowhere to go, as with the next one.
bool turnCaravanBack(Army army) {
  const City refuge = firstChoiceOfRetreat(army);
  if (!refuge || !setMovePath(army, routeOfRetreat(army, refuge))) return false;
  ArmyRow& row = army.edit();
  if (refuge->ID == row.FromCity) row.FromCity = row.TargetCity;
  row.TargetCity = refuge->ID;
  row.AttackArmy = row.AttackCity = {};
  row.isRetreat = 1;
  return true;
}

City headForNearestCity(Army army) {
  for (const CityDistance& near : getNearestCityFromPosition(army.story(), army.point(), {Look::city}))
    if (setMovePath(army, routeOfRetreat(army, near.city))) return near.city;
  return {};
}

bool turnTroopsBack(Army army) {
  ArmyRow& row = army.edit();
  row.MovePath.clear();  // the way to its first choice is found when it next acts
  City refuge = firstChoiceOfRetreat(army);
  if (!refuge && army.influence()) refuge = headForNearestCity(army);
  if (!refuge) return false;

  const bool isOwn = refuge->InfluenceID == row.InfluenceID;
  row.isRetreat = isOwn;
  row.TargetCity = isOwn ? refuge->ID : Id();
  row.AttackCity = isOwn ? Id() : refuge->ID;
  row.AttackArmy = {};
  row.extra.attack_city.clear();
  row.extra.task_completed = row.extra.enemy_closed = row.extra.be_beated = isOwn ? 1 : 2;
  row.extra.follow_enemy = row.extra.friend_beattacked = 2;
  for (Hero officer : army.officers()) setHistory2RetreatCount(officer, 1);
  return true;
}

}  // namespace

void setArmyOutside(Army army) {
  takeStartingPoint(army);
  ArmyRow& row = army.edit();
  row.isOut = 1;
  row.Morale = 100;
  row.isRetreat = 0;
  row.RetreatCity = row.FromCity = row.Position;
  army.Position({});
  refreshPowerArmyStatus(army);
  for (Hero officer : army.officers()) officer.Position({});
  if (getLeaderSolo(army).Excited > 0) setArmyEncourage(army);
}

void setArmyRetreat(Army army) {
  using namespace armyType;
  if (!army || !army->isOut || !isArmyType(army, {battle, caravan, explorers, transport, builders})) return;
  const bool hasRefuge = army->ArmyType == caravan ? turnCaravanBack(army) : turnTroopsBack(army);
  if (!hasRefuge) setArmyDismiss(army);
}

void clearArmyAction(Army army) {
  ArmyRow& row = army.edit();
  row.TargetCity = row.AttackCity = row.AttackArmy = {};
  row.isRetreat = 0;
  row.MovePath.clear();
  row.extra.attack_city.clear();
}

bool setMovePath(Army army, Route route) {
  if (route.empty()) return false;
  army.edit().MovePath = std::move(route);
  army.edit().extra.moved_position.clear();
  return true;
}
