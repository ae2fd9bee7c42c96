#include "realm/throne/army/marching.hpp"

#include <map>

#include "base/extremes.hpp"
#include "realm/affairs/battle/targets.hpp"
#include "realm/affairs/map/fog.hpp"
#include "realm/affairs/soldiering/departure.hpp"
#include "realm/affairs/soldiering/recovery.hpp"
#include "realm/throne/army/field_endings.hpp"
#include "realm/throne/orders/refusals.hpp"
#include "realm/throne/orders/surroundings.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/army/reach.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/army/upkeep.hpp"
#include "realm/world/city/combat.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/neighbours.hpp"
#include "realm/world/ways/grid.hpp"
#include "realm/world/ways/nearest.hpp"
#include "store/cities.hpp"
#include "store/story.hpp"

namespace {

constexpr double nearArmies = 1500;  // map points
constexpr std::size_t mostArmiesListed = 4, mostCitiesListed = 10;

double rationsLacking(Army army, double days) {
  return std::max(0., days * getRationsADay(army) - army->extra.army_food);
}

// An army in a city is wherever it last stood, which may be on the water.
ArmyRow atTheGate(Army army) {
  ArmyRow row = getCloneArmy(army);
  Army(&row).point(getArmyPosition(army));
  return row;
}

// How they would fare there, with the rations that are left when they come.
template <class Goal>
FightForecast expectAttack(const std::vector<Army>& armies, Goal goal, double rationDays = 0, double days = 0) {
  std::vector<ArmyRow> rows;
  for (Army army : armies) {
    ArmyRow& row = rows.emplace_back(atTheGate(army));
    row.extra.army_food += rationsLacking(army, rationDays) - days * getRationsADay(army);
  }
  std::vector<Army> there;
  for (ArmyRow& row : rows) there.push_back(Army(&row));
  return forecastAttack(there, goal, days);
}

// The men near by who could come to its relief, as far as they are seen: those in its lord's cities around, and all
// hostile troops in the field.
double countRelief(City target) {
  constexpr double nearTroops = 800;  // map points
  const StoryInfo& story = target.story();
  const auto isHidden = maskOf(story);
  const auto isHelper = [&](City near) { return near->InfluenceID == target->InfluenceID && !isHidden(near.point()); };
  const auto isNear = [&](Army army) {
    return isArmyType(army, {armyType::battle, armyType::transport}) && isOnMap(army) &&
           isHostileTo(army, story.config->InfluenceID) && distance(army.point(), target.point()) <= nearTroops &&
           !isHidden(army.point());
  };
  return sumOf(filtered(getNearCity(target), isHelper), getArmyCount2Defense) + countMen(story.armies.where(isNear));
}

// The same fight with as many more in the garrison as usually join it: some of those near by, and recruits.
FightForecast expectRelieved(const std::vector<Army>& armies, City goal, double relief, double rationDays = 0,
                             double days = 0) {
  constexpr double shareThatComes = 1. / 3, recruitsADay = 200;
  CityRow relieved = *goal;
  relieved.ArmyCount += std::floor(relief * shareThatComes + recruitsADay * days);
  return expectAttack(armies, City(&relieved), rationDays, days);
}

double foodARound(ArmyRow row, City home, const PathChoice& goal) {
  const StoryInfo& story = home.story();
  row.isOut = 1;
  row.FromCity = home->ID;
  if (const City target = story.cities[goal.city]) Army(&row).point(target.point());
  else if (const Army foe = story.armies[goal.army]) Army(&row).point(foe.point());
  return useFoodPerTurn(Army(&row)) * daysPerRound;
}

bool isAfter(Army army, const PathChoice& goal) {
  return goal.city ? army->AttackCity == goal.city : goal.army && army->AttackArmy == goal.army;
}

}  // namespace

std::vector<Army> getArmiesReady(City city) {
  return filtered(getCityArmy2Battle(city), [](Army army) { return army.Leader() && getArmyCount(army) > 0; });
}

MarchOutlook expectTogether(const std::vector<Army>& armies, City foe) {
  const double relief = countRelief(foe);
  return {.relief = relief, .fight = expectAttack(armies, foe), .relieved = expectRelieved(armies, foe, relief)};
}

bool isEasyPrey(double defenders, double attackers) {
  constexpr double menToOne = 2;
  return attackers > menToOne * defenders;
}

bool isClearlyBetter(const MarchOutlook& outlook) {
  constexpr double clearLead = 2;
  return outlook.fight.odds() >= clearLead && outlook.relieved.odds() >= 1 && !outlook.isBarred &&
         !outlook.losesVanguard();
}

bool isEvenMatch(const MarchOutlook& outlook) {
  constexpr double slightHope = 0.25;
  return outlook.fight.odds() >= 1 && outlook.relieved.odds() >= (outlook.isBarred ? 1 : slightHope);
}

std::vector<PathChoice> CityArmyGo::foes() const {
  const StoryInfo& story = city.story();
  std::vector<PathChoice> goals;
  const auto isInvader = [this](Army foe) { return bool(getPlaceUnderAttack(foe, city.influence())); };
  std::vector<Army> armies = filtered(getHostileArmies(city, nearArmies),
                                      [&](Army foe) { return isMilitary(foe) || isTheifArmy(foe) || isInvader(foe); });
  std::ranges::stable_sort(armies, std::greater(), isInvader);
  for (Army foe : armies)
    if (goals.size() < mostArmiesListed) goals.push_back({.army = foe->ID});
  const std::size_t most = goals.size() + mostCitiesListed;
  for (const CityDistance& near : getNearestCityFromPosition(story, city.point(), {Look::mainCity}))
    if (goals.size() < most && isAttackEnabled2City(city, near.city) && !isMasked(story, near.city.point()))
      goals.push_back({.city = near.city->ID});
  return goals;
}

bool CityArmyGo::canBeStanding() const {
  const City target = city.story().cities[goal.city];
  return target && target->InfluenceID != city->InfluenceID;
}

double CityArmyGo::mostDaysOfRations() const {
  const double aDay = sumOf(armies, getRationsADay);
  return aDay > 0 ? std::min(mostRationDays, std::floor(city.influence()->Food / aDay)) : mostRationDays;
}

MarchOutlook CityArmyGo::outlook() const {
  const StoryInfo& story = city.story();
  MarchOutlook outlook;
  std::map<int, std::vector<Army>> byArrival;
  for (Army army : armies) {
    const RouteVerdict verdict = judgeRouteChange(army, goal);
    if (!verdict.order) return {};
    const ArmyOrder& order = verdict.order->task;
    ArmyRow row = atTheGate(army);
    outlook.isReachable = true;
    outlook.isAttack = isAttack(order);
    const int days = getMarchDays(Army(&row), order);
    byArrival[days].push_back(army);
    outlook.days = std::max(outlook.days, days);
    outlook.way = order.way;
    outlook.food += foodARound(row, city, goal);
  }
  outlook.friends = countMen(filtered(getOwnFieldArmies(city), [this](Army other) { return isAfter(other, goal); }));
  if (!outlook.isAttack) return outlook;
  const City target = story.cities[goal.city];
  outlook.relief = target ? countRelief(target) : 0;
  const auto fightOf = [&](const std::vector<Army>& there, int days) {
    return target ? expectAttack(there, target, rationDays, days)
                  : expectAttack(there, story.armies[goal.army], rationDays, days);
  };
  outlook.fight = outlook.relieved = fightOf(armies, outlook.days);
  const double unmet = std::max(0., outlook.relief - outlook.friends);
  if (target) outlook.relieved = expectRelieved(armies, target, unmet, rationDays, outlook.days);
  outlook.isBarred = bool(barrier(outlook.way));
  if (byArrival.size() > 1) {
    const auto first = byArrival.begin();
    outlook.vanguard = first->second;
    outlook.daysAlone = std::next(first)->first - first->first;
    outlook.fightAlone = fightOf(first->second, first->first);
  }
  return outlook;
}

City CityArmyGo::barrier(const Route& way) const {
  const StoryInfo& story = city.story();
  const MoveGrid grid = moveGrid(story);
  double reach = 0;
  for (Army army : armies) reach = std::max(reach, getArmyAttackRange2(army));
  const auto isStruck = [&](City gate) {
    return std::ranges::any_of(way,
                               [&](MoveCell cell) { return distance(grid.cornerOf(cell), gate.point()) <= reach; });
  };
  for (Look gates : {Look::pass, Look::port})
    for (City gate : getAllCity(story, gates))
      if (gate->ID != goal.city && isAttackEnabled2City(city, gate) && isStruck(gate)) return gate;
  return {};
}

City CityArmyGo::menace() const {
  const std::vector<City> foes = filtered(getNearCity(city), [this](City near) {
    return isAttackEnabled2City(near, city) && !isMasked(city.story(), near.point());
  });
  const City strongest = greatestOf(foes, getArmyCount2Defense);
  const double staying = getArmyCount2Defense(city) - countMen(armies);
  return strongest && isEasyPrey(staying, getArmyCount2Defense(strongest)) ? strongest : City();
}

std::string CityArmyGo::why() const {
  const std::vector<Army> ready = getArmiesReady(city);
  if (ready.empty()) return "本城没有可以出征的部队。";
  if (!whyNotAmong(armies, ready).empty()) return "请选择出征的部队。";
  for (Army army : armies)
    if (const RouteVerdict verdict = judgeRouteChange(army, goal); !verdict.order)
      return verdict.refusal.empty() ? chooseSomething : verdict.refusal;
  return firstOf({refuseIf(isStanding && !canBeStanding(), "持续进攻须以敌城为目标。"),
                  whyNotWithin(rationDays, 0, mostRationDays)});
}

Price CityArmyGo::price() const {
  return {.food = sumOf(armies, [this](Army army) { return rationsLacking(army, rationDays); })};
}

std::string CityArmyGo::apply() const {
  std::string reply;
  for (Army army : armies) {
    const RouteOrder order = *judgeRouteChange(army, goal).order;
    army.edit().extra.army_food += rationsLacking(army, rationDays);
    setOrder(army, isStanding ? ArmyOrder{ArmyOrder::campaign, goal.city} : order.task);
    if (isStanding) continue;
    setArmyOutside(army);
    reply = order.reply;
  }
  if (!isStanding) return reply;
  return "主公，部队将补足兵员，持续进攻【" + city.story().cities[goal.city].Name() + "】。";
}

std::string CityForcedMarch::why() const {
  return firstOf({whyNotAmong(army, getArmiesReady(city)), whyNotAmong(target, getOwnQuarters(city))});
}

Price CityForcedMarch::price() const {
  if (!army || !target) return {};
  const int days = getUnseenMarchDays(city.point(), target.point());
  Price price{.days = days,
              .prospects = {{"主力", army->ArmyCount[armySlot::main], getMenAfterForcedMarch(army, days)}}};
  if (getHurtSoldier(army) > 0) price.prospects.push_back({"伤兵", getHurtSoldier(army), 0});
  return price;
}

std::string CityForcedMarch::apply() const {
  const int days = price().days;
  beginForcedMarch(army, target);
  return fmt::format("【{}】已启程，{}天后抵达{}。", army->Name, days, target.Name());
}
