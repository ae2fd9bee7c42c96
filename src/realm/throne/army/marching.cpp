#include "realm/throne/army/marching.hpp"

#include <map>

#include "base/extremes.hpp"
#include "base/lists.hpp"
#include "realm/affairs/battle/encounters.hpp"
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
#include "store/story.hpp"

namespace {

constexpr double nearArmies = 1500;  // map points
constexpr std::size_t mostArmiesListed = 4, mostCitiesListed = 10;
constexpr const char* noneReady = "本城没有可以出征的部队。";

double foodARound(ArmyRow row, City home, const PathChoice& goal) {
  const StoryInfo& story = home.story();
  row.isOut = 1;
  row.FromCity = home->ID;
  if (const City target = story.cities[goal.city]) Army(&row).point(target.point());
  else if (const Army foe = story.armies[goal.army]) Army(&row).point(foe.point());
  return useFoodPerTurn(Army(&row)) * daysPerRound;
}

}  // namespace

std::vector<Army> getArmiesReady(City city) {
  return filtered(getCityArmy2Battle(city), [](Army army) { return army.Leader() && getArmyCount(army) > 0; });
}

double rationsForMarch(int days) {
  constexpr int forTheFight = 30;
  return std::max(CityArmyGo::usualRationDays, double(days + forTheFight));
}

std::vector<PathChoice> CityArmyGo::foes() const {
  const StoryInfo& story = city.story();
  std::vector<PathChoice> goals;
  const std::vector<Army> ours = getOwnFieldArmies(city), attackers = getAttackers(city);
  const auto strikes = [&](Army foe) {
    return getPlaceUnderAttack(foe, city.influence()) ||
           std::ranges::any_of(ours, [foe](Army own) { return bool(getEncounter(foe, own)); });
  };
  // Who is after this city is met however far he still is.
  const auto isWorthMeeting = [&](Army foe) {
    const bool isNear = distance(city.point(), foe.point()) <= nearArmies;
    return contains(attackers, foe) || (isNear && (isMilitary(foe) || isTheifArmy(foe) || strikes(foe)));
  };
  std::vector<Army> armies = filtered(getHostileArmies(city), isWorthMeeting);
  std::ranges::stable_sort(armies, std::greater(), strikes);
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

MarchOutlook CityArmyGo::outlook() const { return outlook(countDaysFed(city.influence())); }
MarchOutlook CityArmyGo::outlook(const DaysFed& daysFed) const {
  return expectMarch(armies, goal, rationDays, daysFed);
}

double CityArmyGo::foodARound() const {
  return sumOf(armies, [this](Army army) { return ::foodARound(getCloneArmy(army), city, goal); });
}

City getMenace(City city, double staying, Id goal) {
  const std::vector<City> foes = filtered(getNearCity(city), [=](City near) {
    return near->ID != goal && isAttackEnabled2City(near, city) && !isMasked(city.story(), near.point());
  });
  const City strongest = greatestOf(foes, getArmyCount2Defense);
  return strongest && isEasyPrey(staying, getArmyCount2Defense(strongest)) ? strongest : City();
}

std::string CityArmyGo::why() const {
  const std::vector<Army> ready = getArmiesReady(city);
  if (ready.empty()) return noneReady;
  if (!whyNotAmong(armies, ready).empty()) return "请选择出征的部队。";
  for (Army army : armies)
    if (const RouteVerdict verdict = judgeRouteChange(army, goal); !verdict.order)
      return verdict.refusal.empty() ? chooseSomething : verdict.refusal;
  return firstOf({refuseIf(isStanding && !canBeStanding(), "持续进攻须以敌城为目标。"),
                  whyNotWithin(rationDays, 0, mostRationDays)});
}

Price CityArmyGo::price() const {
  return {.food = sumOf(armies, [this](Army army) { return getRationsLacking(army, rationDays); })};
}

std::string CityArmyGo::apply() const {
  std::string reply;
  for (Army army : armies) {
    const RouteOrder order = *judgeRouteChange(army, goal).order;
    army.edit().extra.army_food += getRationsLacking(army, rationDays);
    setOrder(army, isStanding ? ArmyOrder{ArmyOrder::campaign, goal.city} : order.task);
    if (isStanding) continue;
    setArmyOutside(army);
    reply = order.reply;
  }
  if (!isStanding) return reply;
  return "主公，部队将补足兵员，持续进攻【" + city.story().cities[goal.city].Name() + "】。";
}

std::string CityForcedMarch::why() const {
  return firstOf({whyNotAmong(army, getArmiesReady(city), noneReady), whyNotAmong(target, getOwnQuarters(city))});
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
