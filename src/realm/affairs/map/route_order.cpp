#include "realm/affairs/map/route_order.hpp"

#include "realm/world/army/army.hpp"
#include "realm/world/army/reach.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/ways/routes.hpp"
#include "store/story.hpp"

namespace {

RouteVerdict refuseAttack(Army army, Id other) {
  const Influence faction = army.influence();
  switch (getLeague2Influence(faction, other)) {
    case Tie::league: return {.refusal = "主公，不能攻击同盟方！"};
    case Tie::corps: return {.refusal = "主公，不能攻击我方军团国家！"};
    case Tie::vassal:
      return {.refusal =
                  isMain2Influence(faction, other) ? "主公，不能攻击我方附属国！" : "主公，不能攻击我方宗主国！"};
    default: return {.refusal = "主公，此目标不可攻击。"};
  }
}

// An army that is near enough already needs no route.
RouteVerdict withRoute(RouteOrder order, Army army, MapPoint goal, double reach) {
  const MapPoint start = getArmyPosition(army);
  if (distance(start, goal) <= reach) return {order};
  order.task.way = findPath2(army.story(), start, goal);
  if (order.task.way.empty()) return {.refusal = noRouteText};
  return {order};
}

RouteVerdict judgeCity(Army army, City city) {
  if (city->InfluenceID == army->InfluenceID) {
    if (!isEnterableCity(city)) return {.refusal = "主公，此地不能驻军。"};
    if (city == army.CityPosition()) return {.refusal = "主公，部队已在此城之中。"};
    // Who flees into another city still flees. A drawn way ends the retreat: at its end he would neither fight nor build.
    const auto kind = army->isRetreat ? ArmyOrder::retreat : ArmyOrder::march;
    const RouteOrder order{.question = getEntryQuestion(city), .reply = routeChangedText, .task = {kind, city->ID}};
    return withRoute(order, army, city.point(), DISTANCE_ARRIVE);
  }
  if (!isAttackEnabled2City(army, city)) return refuseAttack(army, city->InfluenceID);
  const RouteOrder order{.question = fmt::format("主公，是否攻击目的地“ {} ”？", city.Name()),
                         .reply = fmt::format("主公，已遵指示攻击目的地“ {} ”！", city.Name()),
                         .task = {ArmyOrder::attack, city->ID}};
  return withRoute(order, army, city.point(), getArmyAttackRange2(army));
}

RouteVerdict judgeArmy(Army army, Army target) {
  if (!isAttackEnabled2Army(army, target)) return refuseAttack(army, target->InfluenceID);
  const RouteOrder order{.question = fmt::format("主公，是否攻击部队“ {} ”？", target->Name),
                         .reply = fmt::format("主公，已遵指示攻击部队“ {} ”！", target->Name),
                         .task = {ArmyOrder::pursue, target->ID}};
  return withRoute(order, army, target.point(), getArmyAttackRange2(army));
}

}  // namespace

std::string getEntryQuestion(City city) { return fmt::format("主公，是否进入目的地“ {} ”？", city.Name()); }

RouteVerdict judgeRouteChange(Army army, const PathChoice& choice) {
  if (!army) return {};
  if (const City city = army.story().cities[choice.city]) return judgeCity(army, city);
  if (const Army target = army.story().armies[choice.army]) return judgeArmy(army, target);
  if (choice.city || choice.army || choice.path.empty()) return {};
  return {RouteOrder{.reply = routeChangedText, .task = {ArmyOrder::march, {}, choice.path}}};
}
