#include "realm/throne/army/saving_food.hpp"

#include <fmt/format.h>

#include "base/number_text.hpp"
#include "realm/affairs/map/route_order.hpp"
#include "realm/affairs/soldiering/pay.hpp"
#include "realm/affairs/treasury/food_forecast.hpp"
#include "realm/throne/army/field_endings.hpp"
#include "realm/throne/army/field_order.hpp"
#include "realm/throne/army/garrison_orders.hpp"
#include "realm/throne/orders/refusals.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/modes.hpp"
#include "realm/world/army/orders.hpp"
#include "realm/world/army/upkeep.hpp"
#include "realm/world/city/combat.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/food.hpp"
#include "realm/world/ways/nearest.hpp"

namespace {

// What the faction's soldiers eat in a day, and how long it can feed them, once they eat so much less.
std::vector<Prospect> afterSaving(Influence faction, double aDay) {
  const double now = getUseFood(faction);
  return {{"每日军粮", now, now - aDay},
          {"军粮可支（天）", 1. * forecastFood(faction).days, 1. * forecastFood(faction, aDay).days}};
}

RouteVerdict wayHome(Army army) {
  const City home = getNearestCity(army.story(), army.point(), {Look::mainCity, army->InfluenceID}, isEnterableCity);
  return judgeRouteChange(army, {.city = home->ID});
}

ArmyDisband disbandInCity(Army army) { return {army.CityPosition(), army}; }

CitySoldierDismiss dismissFrom(City city, double percent) {
  CitySoldierDismiss order{.city = city};
  order.men = std::min(order.mostMen(), std::floor(city->ArmyCount * percent / 100));
  return order;
}

}  // namespace

std::vector<Army> ArmiesRecall::candidates() const {
  auto armies = filtered(getInfluenceArmy(faction, {armyType::battle, armyType::camp}), [](Army army) {
    return isOnMap(army) && whyNoOrders(army).empty() &&
           !isOneOf(getOrder(army).kind, {ArmyOrder::march, ArmyOrder::retreat});
  });
  std::ranges::stable_sort(armies, {}, [](Army army) { return getOrder(army).kind != ArmyOrder::wait; });
  return armies;
}

std::string ArmiesRecall::why() const { return whyNotAmong(armies, candidates()); }

double ArmiesRecall::savedADay() const {
  return sumOf(armies, [](Army army) { return useFoodPerTurn(army) - useFood(army); });
}

Price ArmiesRecall::price() const { return {.prospects = afterSaving(faction, savedADay())}; }

std::string ArmiesRecall::apply() const {
  int recalled = 0;
  for (Army army : armies) {
    const RouteVerdict way = wayHome(army);
    if (!way.order) continue;
    setArmyNormalMode(army);
    setOrder(army, way.order->task);
    ++recalled;
  }
  const std::string others = fmt::format("，{}支无路可回", armies.size() - recalled);
  return fmt::format("{}支部队即日回城{}。", recalled, recalled < std::ssize(armies) ? others : "");
}

std::vector<Army> ArmiesDisband::candidates() const {
  auto armies = filtered(getInfluenceArmy(faction, {armyType::battle, armyType::camp}), [](Army army) {
    return isOnMap(army) ? whyNoOrders(army).empty() : disbandInCity(army).why().empty();
  });
  std::ranges::stable_sort(armies, {}, [](Army army) {
    const City city = army.CityPosition();
    return std::pair(!city || isOnBorder(city), -useFoodPerTurn(army));
  });
  return armies;
}

std::string ArmiesDisband::why() const { return whyNotAmong(armies, candidates()); }

double ArmiesDisband::savedADay() const {
  return sumOf(armies, [](Army army) {
    const double joining = army.CityPosition() ? disbandInCity(army).men() : 0;
    return getRoundsFood(army) / daysPerRound - getGarrisonFood(joining);
  });
}

Price ArmiesDisband::price() const { return {.prospects = afterSaving(faction, savedADay())}; }

std::string ArmiesDisband::apply() const {
  int disbanded = 0;
  for (Army army : armies) {
    if (isOnMap(army)) orderDismissal(army).give();
    else if (!carryOut(disbandInCity(army)).done) continue;  // the others have filled the garrison
    ++disbanded;
  }
  return fmt::format("{}支部队已解散。", disbanded);
}

std::vector<City> GarrisonsDismissal::candidates() const {
  auto cities = filtered(getInfluenceCity(faction, Look::mainCity),
                         [](City city) { return CitySoldierDismiss{city}.mostMen() > 0; });
  std::ranges::stable_sort(cities, {}, [](City city) { return std::pair(isOnBorder(city), -1. * city->ArmyCount); });
  return cities;
}

std::string GarrisonsDismissal::why() const {
  return firstOf({whyNotAmong(cities, candidates()), whyNotWithin(percent, 1, 100)});
}

double GarrisonsDismissal::savedADay() const {
  return sumOf(cities, [this](City city) {
    return useFoodPerTurn(city) - getGarrisonFood(city->ArmyCount + city->HurtSoldier - dismissFrom(city, percent).men);
  });
}

Price GarrisonsDismissal::price() const {
  const double men = sumOf(cities, [](City city) { return city->ArmyCount; });
  const double dismissed = sumOf(cities, [this](City city) { return dismissFrom(city, percent).men; });
  Price price{.prospects = afterSaving(faction, savedADay())};
  price.prospects.insert(price.prospects.begin(), {"驻军", men, men - dismissed});
  return price;
}

std::string GarrisonsDismissal::apply() const {
  double men = 0;
  for (City city : cities)
    if (const CitySoldierDismiss order = dismissFrom(city, percent); carryOut(CitySoldierDismiss(order)).done)
      men += order.men;
  return doNumber(men, "名士兵") + "已解甲归田。";
}
