#include "realm/world/army/orders.hpp"

#include "base/lists.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/modes.hpp"
#include "realm/world/army/reach.hpp"
#include "store/story.hpp"

class OrderPen {
 public:
  template <class T> T& operator()(Ordered<T>& column) const { return column.value; }
};
static constexpr OrderPen pen;

ArmyOrder getOrder(Army army) {
  const StoryInfo& story = army.story();
  const ArmyRow& row = *army;
  const auto order = [&row](ArmyOrder::Kind kind, Id goal) {
    return ArmyOrder{kind, goal, row.MovePath, row.extra.attack_city};
  };
  const bool isPatrol = *row.extra.army_return > 0;
  if (story.armies[row.AttackArmy]) return order(ArmyOrder::pursue, row.AttackArmy);
  if (story.cities[row.AttackCity]) return order(ArmyOrder::attack, row.AttackCity);
  if (const City goal = story.cities[row.TargetCity]; goal || !row.MovePath.empty())
    return order(row.isRetreat ? ArmyOrder::retreat : isPatrol ? ArmyOrder::patrol : ArmyOrder::march, goal->ID);
  if (isPatrol) return {ArmyOrder::patrol};
  const City prize = army.CityPosition() ? getStandingOrder(army) : City();
  return isAttackEnabled2City(army, prize) ? ArmyOrder{ArmyOrder::campaign, prize->ID} : ArmyOrder();
}

City getStandingOrder(Army army) {
  return isArmy2Player(army) ? army.story().cities[army->extra.attack_target_city] : City();
}

void setOrder(Army army, const ArmyOrder& order) {
  ArmyExtra& extra = army.edit().extra;
  pen(extra.army_return) = order.kind == ArmyOrder::patrol;
  pen(extra.attack_target_city) = order.kind == ArmyOrder::campaign ? order.goal : Id();
  followOrder(army, order);
}

void clearArmyAction(Army army) { setOrder(army, {}); }

void followOrder(Army army, const ArmyOrder& order) {
  using enum ArmyOrder::Kind;
  ArmyRow& row = army.edit();
  const auto goalOf = [&order](std::initializer_list<ArmyOrder::Kind> kinds) {
    return isOneOf(order.kind, kinds) ? order.goal : Id();
  };
  pen(row.TargetCity) = goalOf({march, retreat, patrol});
  pen(row.AttackCity) = goalOf({attack});
  pen(row.AttackArmy) = goalOf({pursue});
  pen(row.isRetreat) = order.kind == retreat;
  pen(row.extra.attack_city) = order.next;
  if (order.kind == wait) pen(row.extra.moved_position).clear();
  if (*row.MovePath != order.way && !setMovePath(army, order.way)) halt(army);
}

bool setMovePath(Army army, Route route) {
  if (route.empty()) return false;
  pen(army.edit().MovePath) = std::move(route);
  pen(army.edit().extra.moved_position).clear();
  return true;
}

void passCell(Army army) {
  Route& way = pen(army.edit().MovePath);
  pen(army.edit().extra.moved_position).push_back(way.front());
  way.erase(way.begin());
}

void halt(Army army) { pen(army.edit().MovePath).clear(); }

void endRetreat(Army army) { pen(army.edit().isRetreat) = 0; }

void attackFirst(Army army, City obstacle) {
  ArmyRow& row = army.edit();
  if (row.ArmyType == armyType::battle && row.AttackCity && !contains(row.extra.attack_city, row.AttackCity))
    pen(row.extra.attack_city).insert(row.extra.attack_city.begin(), row.AttackCity);
  pen(row.AttackCity) = obstacle->ID;
  halt(army);
}

void attackNext(Army army, std::vector<Id> left) {
  ArmyRow& row = army.edit();
  if (!left.empty()) {
    endRetreat(army);
    pen(row.AttackCity) = left.front();
    left.erase(left.begin());
  }
  pen(row.extra.attack_city) = std::move(left);
}

void forgetGoal(Army army, Id goal) {
  if (!goal) return;
  ArmyRow& row = army.edit();
  if (row.AttackArmy == goal) halt(army);  // a chase led nowhere else
  for (Ordered<Id>* column : {&row.TargetCity, &row.AttackCity, &row.AttackArmy})
    if (*column == goal) pen(*column) = Id();
}

void setReachAction(Army army, ReachAction action) { pen(army.edit().extra.reach_action) = static_cast<int>(action); }

bool isSentAgainst(Army army, Id city) {
  return city && (army->AttackCity == city || contains(*army->extra.attack_city, city));
}

bool hasTarget(Army army) {
  const StoryInfo& story = army.story();
  return story.cities[army->TargetCity] || story.cities[army->AttackCity] || story.armies[army->AttackArmy];
}

bool isOnAttack(Army army) {
  const StoryInfo& story = army.story();
  const City city = story.cities[army->AttackCity];
  return story.armies[army->AttackArmy] || (city && city->InfluenceID != army->InfluenceID);
}

std::string describeOrder(Army army) {
  const StoryInfo& story = army.story();
  const ArmyOrder order = getOrder(army);
  const std::string city = story.cities[order.goal].Name();
  switch (order.kind) {
    case ArmyOrder::pursue: return "追击" + story.armies[order.goal]->Name;
    case ArmyOrder::campaign: return "持续进攻" + city;
    case ArmyOrder::attack: return (isOnAttack(army) ? "进攻" : "前往") + city;
    case ArmyOrder::wait: return "待命";
    default: return order.goal ? "前往" + city : order.way.empty() ? "待命" : "行军";
  }
}

std::string describeErrand(Army army) {
  if (army->ArmyType != armyType::camp) return describeOrder(army);
  return isRestedCamp(army) ? "扎营候令" : "扎营休整";
}
