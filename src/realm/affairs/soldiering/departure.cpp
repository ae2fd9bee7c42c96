#include "realm/affairs/soldiering/departure.hpp"

#include "realm/affairs/soldiering/dismissal.hpp"
#include "realm/affairs/soldiering/recovery.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/orders.hpp"
#include "realm/world/army/reach.hpp"
#include "realm/world/army/status.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/officer/history.hpp"
#include "realm/world/ways/grid.hpp"
#include "realm/world/ways/nearest.hpp"
#include "realm/world/ways/routes.hpp"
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
  if (const City city = army.CityPosition(); army->MovePath.empty() && isOnMap(city)) {
    const std::vector<MoveCell> gates = cellsBeforeTheGates(grid, city);
    if (gates.empty()) army.point(city.point());
    else setMovePath(army, {story.random.pick(gates)});
  }
  if (army->MovePath.empty()) return;
  army.point(grid.cornerOf(army->MovePath->front()));
  passCell(army);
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
  const Route way = refuge ? routeOfRetreat(army, refuge) : Route();
  if (way.empty()) return false;
  if (refuge->ID == army->FromCity) army.edit().FromCity = army->TargetCity;
  followOrder(army, {ArmyOrder::retreat, refuge->ID, way});
  return true;
}

// A city that is not its own any more has to be taken back.
ArmyOrder returnTo(Army army, City refuge, Route way = {}) {
  const bool isOwn = refuge->InfluenceID == army->InfluenceID;
  return {isOwn ? ArmyOrder::retreat : ArmyOrder::attack, refuge->ID, std::move(way)};
}

// A friend's city is neither a home nor to be stormed: an army sent there would stand before its gates for ever.
bool isOfFriend(Army army, City city) {
  return city->InfluenceID != army->InfluenceID && !isHostileTo(army, city->InfluenceID);
}

ArmyOrder wayBack(Army army) {
  // It finds that way when it next acts.
  if (const City refuge = firstChoiceOfRetreat(army); refuge && !isOfFriend(army, refuge))
    return returnTo(army, refuge);
  if (!army.influence()) return {};
  for (const CityDistance& near : getNearestCityFromPosition(army.story(), army.point(), {Look::city}))
    if (!isOfFriend(army, near.city))
      if (Route way = routeOfRetreat(army, near.city); !way.empty()) return returnTo(army, near.city, std::move(way));
  return {};
}

bool turnTroopsBack(Army army) {
  const ArmyOrder order = wayBack(army);
  if (!order.goal) return false;
  followOrder(army, order);
  ArmyExtra& extra = army.edit().extra;
  extra.task_completed = extra.enemy_closed = extra.be_beated = order.kind == ArmyOrder::retreat ? 1 : 2;
  extra.follow_enemy = extra.friend_beattacked = 2;
  for (Hero officer : army.officers()) setHistory2RetreatCount(officer, 1);
  return true;
}

}  // namespace

void setArmyOutside(Army army) {
  takeStartingPoint(army);
  ArmyRow& row = army.edit();
  row.isOut = 1;
  row.Morale = 100;
  endRetreat(army);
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
