#include "realm/affairs/battle/march.hpp"

#include "base/lists.hpp"
#include "realm/affairs/battle/combatant.hpp"
#include "realm/affairs/battle/targets.hpp"
#include "realm/affairs/map/fog.hpp"
#include "realm/affairs/soldiering/arrival.hpp"
#include "realm/affairs/soldiering/dismissal.hpp"
#include "realm/affairs/soldiering/modes.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/modes.hpp"
#include "realm/world/army/orders.hpp"
#include "realm/world/army/reach.hpp"
#include "realm/world/army/status.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/ways/grid.hpp"
#include "realm/world/ways/nearest.hpp"
#include "realm/world/ways/routes.hpp"
#include "store/map_event.hpp"
#include "store/news.hpp"
#include "store/story.hpp"

namespace {

bool isPlayersRetreat(Army army) { return army->isRetreat && isArmy2Player(army); }

// ---- before it walks ----

// Its own target, an outpost of that, and every hostile pass or port. It need not be near yet.
bool barsTheWay(Army army, City city) {
  if (isOvercomeOutpost(city)) return false;
  return city->ID == army->AttackCity || city.isMatchCityLook(Look::pass) || city.isMatchCityLook(Look::port) ||
         (city.isMatchCityLook(Look::outpost) && army->AttackCity && city->BuildingID == army->AttackCity);
}

// An army that has such a place within range stands, so that it fights instead of walking past.
void checkArmyAttack(Army army) {
  if (army->MovePath.empty() || !isArmyType(army, {armyType::battle, armyType::transport, armyType::bandits})) return;
  const double range = getArmyAttackRange2(army);
  for (const auto places : getCitiesOfTilesAround(army.story(), army.point(), range)) {
    const auto first = std::ranges::find_if(places, [&, here = army.point()](const PlacedCity& place) {
      return distance(here, place.point) <= range && barsTheWay(army, place.city) &&
             isAttackEnabled2City(army, place.city);
    });
    if (first != places.end() && (first->city->ID == army->AttackCity || isHitAction2(first->city, army)))
      return halt(army);
  }
}

// ---- the day's walk ----

// Those on the way and beside it.
std::vector<int> cellsHeldByOthers(Army army, const std::vector<MapPoint>& way) {
  const MoveGrid grid = moveGrid(army.story());
  double reach = 0;
  for (MapPoint point : way) reach = std::max(reach, distance(way.front(), point));
  std::vector<int> cells;
  for (Army other : getArmiesAround(army.story(), way.front(), reach + 3 * std::max(grid.cellWidth, grid.cellHeight)))
    if (other != army) cells.push_back(getMoveIndex(army.story(), other.point()));
  return cells;
}

// The free point beside `blocked` that makes the least detour; `blocked` itself when there is none.
MapPoint sidestep(const StoryInfo& story, const std::vector<int>& held, MapPoint from, MapPoint blocked, MapPoint to) {
  const MoveGrid grid = moveGrid(story);
  const MapPoint farCorner = grid.cornerOf({grid.columns, grid.rows});
  MapPoint best = blocked;
  double shortest = std::numeric_limits<double>::infinity();
  for (MoveCell side : {MoveCell{0, 1}, {1, 0}, {0, -1}, {-1, 0}}) {
    const MapPoint beside{std::clamp(blocked.x + side.x * grid.cellWidth, 0.0, farCorner.x),
                          std::clamp(blocked.y + side.y * grid.cellHeight, 0.0, farCorner.y)};
    const int cell = getMoveIndex(story, beside);
    const double detour = distance(from, beside) + distance(beside, to);
    if (detour >= shortest || cell == getMoveIndex(story, from) || !isMoveBlock(story, beside) || contains(held, cell))
      continue;
    best = beside;
    shortest = detour;
  }
  return best;
}

// Every step but the day's last goes around other armies.
void avoidOtherArmies(Army army, std::vector<MapPoint>& way) {
  if (way.size() < 3) return;
  const std::vector<int> held = cellsHeldByOthers(army, way);
  for (std::size_t step = 1; step + 1 < way.size(); ++step)
    if (contains(held, getMoveIndex(army.story(), way[step])))
      way[step] = sidestep(army.story(), held, way[step - 1], way[step], way[step + 1]);
}

void doMoveAction(Army army) {
  if (army->MovePath.empty() || isFixedInPlace(army)) return;
  WayAhead ahead = getWayAhead(army, army->MovePath);
  std::vector<MapPoint> way = walkADay(army, ahead);
  if (way.size() < 2) return;
  for (auto passed = army->MovePath->size() - ahead.way.size(); passed > 0; --passed) passCell(army);
  avoidOtherArmies(army, way);
  army.point(way.back());
  army.story().news.events.push_back({.kind = MapEvent::marched, .who = army->ID, .way = std::move(way)});
}

// ---- where it has come to ----

void enter(Army army, City city) {
  StoryInfo& story = army.story();
  const MapEvent entry{.kind = MapEvent::entered, .who = army->ID, .whom = city->ID};
  setArmyInside(army, city);
  if (!isOnMap(army)) story.news.events.push_back(entry);
}

// Enters its target city or keeps heading for it; a target that has turned hostile is attacked instead.
// True when it has arrived.
bool makeForTargetCity(Army army) {
  using namespace armyType;
  const City city = army.story().cities[army->TargetCity];
  if (!isOnMap(city) || !army->extra.attack_city.empty()) return false;
  const bool isTroops = isMobileTroops(army);
  if (isTroops && isAttackEnabled2City(army, city)) {
    if (isArmy2Player(army))
      addPlayerInfo(army.story(), {.content = army->Name + "所往的" + city.Name() + "已不在我方手中，转而攻城。",
                                   .point = army.point()});
    followOrder(army, {ArmyOrder::attack, city->ID});
    return false;
  }

  const bool isOwn = city->InfluenceID == army->InfluenceID;
  const bool isNear = distance(army.point(), city.point()) < DISTANCE_ARRIVE;
  const bool seeksEntry = isTroops ? isOwn : isArmyType(army, {caravan, loneOfficer});
  const bool isAtOwnGate = isNear && isOwn && isArmy2Influence(army);
  if (!seeksEntry && !isAtOwnGate) return false;
  if (!isEnterableCity(city)) {
    forgetGoal(army, city->ID);
    return false;
  }
  if (isNear) enter(army, city);
  else if (army->MovePath.empty()) setMovePath(army, findWayTo(army, city));
  return isNear;
}

bool takeAsTarget(Army army, City city) {
  Route way =
      isOnMap(city) ? findPath2(army.story(), army.point(), city.point(), {.player = false, .skip = 0}) : Route();
  if (way.empty()) return false;
  followOrder(army, {ArmyOrder::march, city->ID, std::move(way)});
  return true;
}

bool isNearTargetCity(Army army) {
  const City city = army.story().cities[army->TargetCity];
  return city && distance(army.point(), city.point()) < DISTANCE_ARRIVE;
}

// The player's battle army does what it was told to do here. The computer's goes back: to the city that it left, when
// the player has taken that, or else to any of its own.
void findSomethingToDo(Army army) {
  if (!army->MovePath.empty()) return;
  // Bandits who neither walk nor fight have nobody to rob, or no way to get there.
  if (army->ArmyType == armyType::bandits && !isArmy2Player(army) && !isNearTargetCity(army)) setArmyDismiss(army);
  if (army->ArmyType != armyType::battle) return;
  if (doAction2MissionComplete(army) || hasTarget(army)) return;
  const City left = army.story().cities[army->RetreatCity];
  if (isCity2Player(left) && isEnterableCity(left) && takeAsTarget(army, left)) return;
  if (const Influence faction = army.influence()) takeAsTarget(army, getInfluenceTargetCity(faction));
}

void doAttackReady(Army army) {
  if (makeForTargetCity(army)) return;
  if (army->ArmyType == armyType::battle && isPlayersRetreat(army)) return;
  if (!chooseTargetAndAttack(army)) findSomethingToDo(army);
}

}  // namespace

void doAction(Army army) {
  if (!isOnMap(army) || isChaos(army) || army->ArmyType == armyType::camp) return;
  if (!isPlayersRetreat(army)) checkArmyAttack(army);
  doMoveAction(army);
  if (isArmy2Player(army)) clearMaskByArmyItem(army);
  doAttackReady(army);
}
