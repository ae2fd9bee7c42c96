#include "realm/throne/army/mobilisation.hpp"

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "base/text.hpp"
#include "realm/affairs/actions/arrivals.hpp"
#include "realm/affairs/actions/loans.hpp"
#include "realm/affairs/treasury/food_forecast.hpp"
#include "realm/affairs/treasury/forecast.hpp"
#include "realm/affairs/works/upkeep.hpp"
#include "realm/throne/army/campaigns.hpp"
#include "realm/throne/orders/refusals.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/combat.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/neighbours.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/faction/scores.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/officials.hpp"
#include "realm/world/ways/grid.hpp"

namespace {

// Enough stay behind to deter the strongest of the neighbours.
double getMenForArmies(City city) {
  constexpr double deterrent = 0.4;
  double guard = getHomeGuard(city);
  for (City near : getNearCity2(city))
    if (isAttackEnabled2City(city, near)) guard = std::max(guard, deterrent * getArmyCount2Defense(near));
  return std::max(0., std::floor(city->ArmyCount - guard));
}

// Half of what he has, but never what a year's deficit will take.
double getMoneyForArms(Influence faction) {
  constexpr double share = 0.5, monthsInReserve = 12;
  const double deficit = monthsInReserve * std::max(0., -getMonthsBalance(faction));
  return std::min(share * faction->Money, faction->Money - getRepayments(faction) - deficit);
}

constexpr double leastArmy = 9000;

class Planner {
 public:
  explicit Planner(Influence faction) : plan{faction}, purse(getMoneyForArms(faction)) {}

  void arm(City city) {
    // Who has only just joined the garrison serves in no army yet: one word a round is enough.
    double spare = city->extra.recruit_soldier > 0 ? 0 : getMenForArmies(city);
    for (Army army : getArmiesReady(city)) fillUp(army, spare);
    while (const double joining = spare >= leastArmy ? raiseArmy(city, spare) : 0) spare -= joining;
    levy(city);
  }

  // Here men wait for a commander, there officers for men.
  void spreadOfficers(const std::vector<City>& cities) {
    constexpr std::size_t enough = 3;
    std::vector<MoveHero> pools;
    for (City city : cities) {
      std::vector<Hero> idle = filtered(getFree(getIdleOfficials(city)), std::not_fn(isMissedWhenAway));
      if (idle.size() >= 2 * enough) pools.push_back({city, std::move(idle)});
    }
    for (City city : cities) {
      if (pools.empty()) return;
      if (getMenForArmies(city) < leastArmy || !getIdleOfficials(city).empty() || isExpectingOfficers(city)) continue;
      const auto nearest = std::ranges::min_element(
          pools, {}, [city](const MoveHero& pool) { return distance(pool.city.point(), city.point()); });
      std::vector<Hero>& idle = nearest->officers;
      plan.journeys.push_back({nearest->city, {idle.end() - enough, idle.end()}, city});
      idle.resize(idle.size() - enough);
      if (idle.size() < 2 * enough) pools.erase(nearest);
    }
  }

  Mobilisation plan;

 private:
  double purse;
  Stock arms;  // that the plan uses up
  std::vector<Hero> busy;

  std::vector<Hero> getFree(const std::vector<Hero>& officers) const {
    return filtered(officers, [this](Hero hero) { return !contains(busy, hero); });
  }
  static bool isExpectingOfficers(City city) {
    return std::ranges::any_of(getArrivals(city), [](const Arrival& one) { return one.kind == Arriving::officers; });
  }

  template <class Order> bool add(std::vector<Order>& orders, Order order) {
    const Price price = Command(order).price();
    Stock needed = arms;
    for (const auto& [good, count] : price.goods) needed.add(good, count);
    if (price.money > purse || getLackingResource(plan.faction, needed) || !whyRefused(order).empty()) return false;
    purse -= price.money;
    arms = std::move(needed);
    orders.push_back(std::move(order));
    return true;
  }

  void fillUp(Army army, double& spare) {
    constexpr double leastGain = 0.2;
    ArmyMuster muster = describeMuster(army);
    const double before = muster.men;
    muster.men = std::min(muster.limit().men, before + spare);
    const double joining = muster.men - before;
    if (joining > leastGain * getArmyCount(army) && add(plan.armies, muster)) spare -= joining;
  }

  // Gives its men.
  double raiseArmy(City city, double spare) {
    ArmyMuster muster = suggestMuster(city, busy);
    if (isLeader2Influence(muster.leader)) return 0;
    for (Id style : {muster.style, standardArmyStyle}) {  // where the best is too dear, or others have its arms
      muster.style = style;
      muster.men = std::min(suggestMen(muster), spare);
      if (muster.men < leastArmy || !add(plan.armies, muster)) continue;
      for (ArmyPost post : armyPosts) busy.push_back(muster.holder(post));
      return muster.men;
    }
    return 0;
  }

  void levy(City city) {
    constexpr double leastLevy = 100;
    ArmyRecruit order{city};
    const std::vector<Hero> free = getFree(order.recruiters());
    if (free.empty()) return;
    order.officer = free.front();
    order.men = std::floor(std::min(order.mostMen(), getSpareReserves(city)));
    if (order.men >= leastLevy && add(plan.levies, order)) busy.push_back(order.officer);
  }
};

double countRecruits(const Mobilisation& plan) {
  return sumOf(plan.levies, [](const ArmyRecruit& levy) { return levy.men; });
}

}  // namespace

bool Mobilisation::isWorthwhile() const {
  constexpr double shareOfAll = 0.03;
  return !armies.empty() || !journeys.empty() || countRecruits(*this) > shareOfAll * getArmyCount(faction);
}

std::string Mobilisation::summary() const {
  const auto newArmies = std::ranges::count_if(armies, [](const ArmyMuster& muster) { return !muster.army; });
  const auto filledUp = std::ssize(armies) - newArmies;
  std::vector<std::string> deeds;
  if (!levies.empty()) deeds.push_back("征兵" + doNumber(countRecruits(*this), "人"));
  if (newArmies > 0) deeds.push_back(fmt::format("新建{}军", newArmies));
  if (filledUp > 0) deeds.push_back(fmt::format("补足{}军", filledUp));
  if (!journeys.empty()) deeds.push_back(fmt::format("遣将往{}城", journeys.size()));
  return join(deeds, "，");
}

std::string Mobilisation::question() const {
  const auto costOf = [](const auto& order) { return order.price().money; };
  const double money = sumOf(levies, costOf) + sumOf(armies, costOf),
               food = getGarrisonFood(countRecruits(*this)) * daysPerRound * roundsPerYear;
  const bool isStanding = std::ranges::all_of(getInfluenceCity(faction, Look::mainCity),
                                              [](City city) { return city->extra.auto_soldier > 0; });
  return fmt::format(
      "主公，臣拟{}{}{}。各城仍留足守军{}。是否下令？", summary(), money > 0 ? "，共费" + doNumber(money, "两") : "",
      food > 0 ? "，每年多耗军粮" + doNumber(food, "石") : "", isStanding ? "" : "，今后每季自行征召兵役");
}

std::string Mobilisation::why() const {
  return refuseIf(levies.empty() && armies.empty() && journeys.empty(), "眼下无兵可征，也无兵可以成军。");
}

std::string Mobilisation::apply() const {
  for (City city : getInfluenceCity(faction, Look::mainCity)) city.edit().extra.auto_soldier = 1;
  for (ArmyMuster muster : armies) carryOut(muster);
  for (ArmyRecruit levy : levies) carryOut(levy);
  for (MoveHero journey : journeys) carryOut(journey);
  return fmt::format("整军已毕，全军共{}。", doNumber(getArmyCount(faction), "人"));
}

Mobilisation suggestMobilisation(Influence faction) {
  Planner planner(faction);
  std::vector<City> cities = filtered(getInfluenceCity(faction, Look::mainCity), hasTimeToArm);
  std::ranges::stable_sort(cities, std::greater(), isOnBorder);
  for (City city : cities) planner.arm(city);
  planner.spreadOfficers(cities);
  Mobilisation& plan = planner.plan;
  if (forecastFood(faction, -getGarrisonFood(countRecruits(plan))).isFamineNear()) plan.levies.clear();
  return plan;
}
