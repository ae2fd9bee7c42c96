#include "realm/affairs/computer/defence.hpp"

#include "base/lists.hpp"
#include "realm/affairs/actions/stratagems.hpp"
#include "realm/affairs/computer/muster.hpp"
#include "realm/affairs/computer/plots.hpp"
#include "realm/affairs/computer/relief.hpp"
#include "realm/affairs/computer/troop_distribution.hpp"
#include "realm/affairs/soldiering/departure.hpp"
#include "realm/affairs/soldiering/shelter.hpp"
#include "realm/world/army/orders.hpp"
#include "realm/world/army/status.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/neighbours.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/officer/character.hpp"
#include "realm/world/officer/duellist.hpp"
#include "realm/world/ways/routes.hpp"
#include "store/actions.hpp"
#include "store/story.hpp"
#include "store/turn_state.hpp"

namespace {

constexpr double counterAttackRange = 1500, callUpRange = 500;
constexpr double leastWorthAConvoy = 10000;  // against fewer, a neighbour's officer rides over with the men
// A practised plotter never fails, and his chaos can outlast the round: every round, he would pin an army for years.
constexpr double chanceOfPlot = 0.7;

bool mayAnswer(City city, Army attacker) {
  return attacker && isCity2Computer(city) && city->InfluenceID != attacker->InfluenceID;
}

bool isWithin(City city, Army attacker, double range) {
  return std::ceil(distance(city.point(), attacker.point())) < range;
}

// How many men its lord wants for each of the enemy's: the more ambitious, the fewer.
double cautionOf(City city, std::initializer_list<double> byAmbition) {
  const double caution = byTrait(city.influence().Leader()->extra.ambition, byAmbition);
  return caution > 0 ? caution : city.story().random.unit();
}

bool sally(City city, Army attacker, MusterOrder order) {
  if (order.available < order.need) return false;
  const Route route = findPath2(city.story(), city.point(), attacker.point());
  if (route.empty()) return false;
  const std::vector<Army> armies = enlistAll(city, raiseForce(city, order));
  for (Army army : armies) {
    army.edit().extra.be_beated = 1;
    army.edit().extra.enemy_closed = 2;
    setOrder(army, {ArmyOrder::pursue, attacker->ID, route});
    setArmyOutside(army);
  }
  return !armies.empty();
}

void callNearCityToAttackArmy(City city, Army attacker) {
  const double spare = std::trunc(city->ArmyCount);
  if (spare <= 0 || !isWithin(city, attacker, callUpRange)) return;
  const double need = std::trunc(getArmyCount(attacker) * cautionOf(city, {0.3, 0.5, 0.7, 0.9, 1}));
  sally(city, attacker, {MusterCause::callUp, spare, need});
}

std::vector<Hero> getPlanners(City city) {
  std::vector<City> places = getNearCity(city);
  places.insert(places.begin(), city);
  std::vector<Hero> planners;
  for (City place : places)
    if (place->InfluenceID == city->InfluenceID)
      for (Hero official : getCityHero2Offical(place))
        if (official->isAction == 0) planners.push_back(official);
  return planners;
}

constexpr std::initializer_list<double> cautionAtTheGates = {1, 1.2, 1.5, 1.8, 2};
constexpr double leastFear = 1.2, mostFear = 1.5;  // by how much a city overrates the attacker

}  // namespace

double expectSally(City city, Army attacker) {
  if (!city.isMatchCityLook(Look::mainCity) || !mayAnswer(city, attacker) || !city.influence().Leader()) return 0;
  const double enemy = getArmyCount(attacker) * (leastFear + mostFear) / 2;
  const double caution = byTrait(city.influence().Leader()->extra.ambition, cautionAtTheGates);
  const double need = std::ceil(enemy * std::max(1., caution));
  return isWithin(city, attacker, counterAttackRange) && city->ArmyCount - enemy >= need ? need : 0;
}

bool sendArmyToAttackArmy(City city, Army attacker) {
  if (!city.isMatchCityLook(Look::mainCity) || !mayAnswer(city, attacker)) return false;
  StoryInfo& story = city.story();
  const double enemy = std::ceil(getArmyCount(attacker) * story.random.range(leastFear, mostFear));
  const double spare = std::trunc(city->ArmyCount) - enemy;
  if (spare <= 0) return false;

  bool hasSallied = false;
  if (isWithin(city, attacker, counterAttackRange)) {
    const double need = std::trunc(enemy * cautionOf(city, cautionAtTheGates));
    hasSallied = sally(city, attacker, {MusterCause::counterAttack, spare, need, enemy});
  }
  if (hasSallied) addOnce(story.turn.arrArmyAttackCity, city->ID);
  for (City neighbour : getNearCity(city))
    if (neighbour.influence() == city.influence() && neighbour.isMatchCityLook(Look::mainCity))
      callNearCityToAttackArmy(neighbour, attacker);
  return hasSallied;
}

void setEnemyArmyChaos(City city, Army attacker) {
  if (!mayAnswer(city, attacker) || isChaos(attacker) || isNoChaos2Solo(attacker.Leader())) return;
  if (!city.story().random.chance(chanceOfPlot)) return;
  const Hero planner = findPlotter(getPlanners(city), attacker);
  if (!planner) return;
  gainFromPlot(planner);
  const Stratagem plot{.army = attacker->ID,
                       .influence = city->InfluenceID,
                       .last_days = getChaosDays(planner, attacker),
                       .city = city->ID,
                       .hero = planner->ID};
  addAction(city.story(), actionStyle::chaos, getPlotDays(city, attacker), encode(plot));
}

void sendRescueArmyToCity2AI(City city, Army attacker) {
  if (!mayAnswer(city, attacker) || !isOpenToArmies(city)) return;
  std::vector<City> helpers = getNearCity(city);
  for (City other : getCity2Area(city, Look::mainCity)) addOnce(helpers, other);

  const double enemy = getArmyCount(attacker);
  if (enemy <= leastWorthAConvoy) {
    if (!findAction(city, actionStyle::troopTransfer)) sendRescueArmyToCity(attacker);
    return;
  }
  for (City helper : helpers) {
    if (helper == city || helper->InfluenceID != city->InfluenceID || getArmyCount2Defense(helper) <= enemy) continue;
    if (isOpenToArmies(helper)) sendTransport(helper, city, std::ceil(enemy / 2));
  }
}
