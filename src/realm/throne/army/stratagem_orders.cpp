#include "realm/throne/army/stratagem_orders.hpp"

#include "base/lists.hpp"
#include "base/ranking.hpp"
#include "realm/affairs/actions/stratagems.hpp"
#include "realm/affairs/battle/targets.hpp"
#include "realm/affairs/computer/plots.hpp"
#include "realm/throne/orders/refusals.hpp"
#include "realm/throne/orders/surroundings.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/status.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/neighbours.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/officer/duellist.hpp"
#include "realm/world/officer/officials.hpp"
#include "store/actions.hpp"
#include "store/kinds.hpp"

namespace {

constexpr double marginOfForgery = 100;

void send(Id style, City city, Army army, Hero officer, double lastingDays = 0) {
  const Stratagem word{army->ID, city->InfluenceID, lastingDays, city->ID, officer->ID};
  addAction(city.story(), style, getPlotDays(city, army), encode(word));
}

// Its officials defend it, the places around it, and the towers and towns of both.
bool threatens(Army foe, City city) {
  const auto defends = [city](City place) { return place == city || isNearCity(city, place->ID); };
  const City prey = getPlaceUnderAttack(foe, city.influence());
  return prey && (defends(prey) || defends(getMainCity(prey)));
}

}  // namespace

std::string ArmyEncourage::why() const {
  return firstOf({whyNotAmong(army, getOwnFieldArmies(city), noFieldArmy),
                  whyNotAmong(officer, getIdleOfficials(city), whyNobodyIsIdle(city))});
}

Price ArmyEncourage::price() const {
  return army ? Price{.days = toInt(getPlotDays(city, army)), .gain = "士气上升，全军振奋数日"} : Price();
}

std::string ArmyEncourage::apply() const {
  send(actionStyle::encouragement, city, army, officer);
  markUsed(officer);
  return "劳军的使者已赶往【" + army->Name + "】。";
}

std::vector<Army> ArmyPlot::armies() const {
  std::vector<Army> foes = filtered(getHostileArmies(city), [this](Army foe) { return threatens(foe, city); });
  putFirst(foes, [this](Army foe) { return foe->AttackCity == city->ID; });
  return foes;
}

std::string ArmyPlot::whyNotAgainst(Army target) const {
  using namespace armyType;
  if (kind == disturbance)
    return firstOf({refuseIf(isChaos(target), "敌军已陷入混乱。"),
                    refuseIf(isNoChaos2Solo(target.Leader()), "敌将稳得住军心，流言乱不了此部。")});
  return firstOf(
      {refuseIf(!isArmyType(target, {battle, caravan, explorers, transport, builders}), "此部不会因一纸军令而退。"),
       refuseIf(target->extra.fooled > 0, "敌军上过一次当，不会再信。")});
}

std::string ArmyPlot::whyAgainstNobody() const {
  const std::vector<Army> foes = armies();
  for (Army foe : foes)
    if (whyNotAgainst(foe).empty()) return "";
  if (!foes.empty()) return whyNotAgainst(foes.front());
  if (!city.story().armies.where([this](Army foe) { return isOnMap(foe) && threatens(foe, city); }).empty())
    return "来犯的敌军尚在我方视野之外，用不上此计。";
  std::vector<City> places = getNearCity(city);
  places.push_back(city);
  const bool isSafe = std::ranges::all_of(
      places, [this](City place) { return place->InfluenceID != city->InfluenceID || getAttackers(place).empty(); });
  return isSafe ? "没有敌军来犯本城与邻城。" : "来犯的敌军尚远，用不上此计。";
}

std::vector<Hero> ArmyPlot::planners() const {
  return fittestFirst(getIdleOfficials(city), [this](Hero hero) { return -getChaosOdds(hero, army); });
}

bool ArmyPlot::wouldSucceed(Hero planner) const {
  return getChaosOdds(planner, army) < (kind == fakeOrder ? -marginOfForgery : 0);
}

std::string ArmyPlot::why() const {
  return firstOf({whyNotAmong(army, armies()), whyNotAgainst(army),
                  whyNotAmong(officer, getIdleOfficials(city), whyNobodyIsIdle(city))});
}

Price ArmyPlot::price() const {
  if (!army || !officer) return {};
  const bool isSure = wouldSucceed(officer);
  return {.days = toInt(getPlotDays(city, army)),
          .gain = isSure ? "有把握" : "会被识破",
          .outlook = isSure ? Outlook::good : Outlook::poor};
}

std::string ArmyPlot::apply() const {
  const bool succeeds = wouldSucceed(officer);
  if (succeeds && kind == disturbance) send(actionStyle::chaos, city, army, officer, getChaosDays(officer, army));
  if (succeeds && kind == fakeOrder) send(actionStyle::fakeOrder, city, army, officer);
  gainFromPlot(officer);
  return succeeds ? "计策已定，只待【" + army->Name + "】中计。" : "计谋已被识破。";
}
