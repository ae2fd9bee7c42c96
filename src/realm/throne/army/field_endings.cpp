#include "realm/throne/army/field_endings.hpp"

#include "realm/affairs/actions/process.hpp"
#include "realm/affairs/actions/unseen_marches.hpp"
#include "realm/affairs/soldiering/dismissal.hpp"
#include "realm/affairs/soldiering/shelter.hpp"
#include "realm/affairs/trade/unloading.hpp"
#include "realm/throne/orders/surroundings.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/orders.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/ways/nearest.hpp"
#include "store/kinds.hpp"

namespace {

constexpr int mostPercentLost = 50;  // one a day

// Whoever finds no room stays in the ranks, and the dismissal finds him another home.
void mergeIntoPeople(Army army, City city) {
  const double homeless = settlePeople(city, getArmyCount(army) + getHurtSoldier(army) + army->extra.captive);
  clearArmyCount(army);
  clearHurtSoldier(army);
  army.edit().extra.captive = 0;
  army.edit().ArmyCount[armySlot::main] = homeless;
}

void dismissInPlace(Army army, City home) {
  if (const Hero leader = army.Leader()) leader.edit().isAction = 1;
  if (home && army->ArmyType == armyType::caravan) {
    setOrder(army, {ArmyOrder::retreat, home->ID});  // it brings its goods back, and earns nothing by them
    unloadCaravan(army, home);
  }
  if (const City city = home ? home : getNearestCity(army.story(), army.point(), {Look::mainCity}))
    mergeIntoPeople(army, city);
  // The officers were promised this city, even if it is under siege.
  if (home) {
    for (Hero officer : army.officers()) officer.Position(home->ID);
    clearOfficers(army);
    handOverCaptives(army, home);
  }
  setArmyDismiss(army);
}

}  // namespace

double getMenAfterForcedMarch(Army army, int days) {
  return std::ceil(army->ArmyCount[armySlot::main] * (100 - std::min(days, mostPercentLost)) / 100);
}

void beginForcedMarch(Army army, City goal) {
  const City start = army.CityPosition();
  const int days = getUnseenMarchDays(getArmyPosition(army), goal.point());
  const ForcedMarch march{.army = army->ID, .influence = army->InfluenceID, .target_city = goal->ID, .city = start->ID};
  addAction(army.story(), actionStyle::forcedMarch, days, encode(march));
  clearArmyAction(army);
  clearHurtSoldier(army);
  ArmyRow& row = army.edit();
  row.ArmyCount[armySlot::main] = getMenAfterForcedMarch(army, days);
  if (!start) return;
  army.point(start.point());
  row.isOut = 1;
  row.FromCity = row.RetreatCity = start->ID;
  army.Position({});
  for (Hero officer : army.officers()) officer.Position({});
}

FieldOrder orderQuickRetreat(Army army) {
  const City home = cityOfFaction(army.story(), army->FromCity, army->InfluenceID);
  if (!home) return refuse("主公，部队的出发地已经易主，无法快速撤退。", army.Leader());
  return {.question = {"部队溃退回出发地【" + home.Name() + "】，部队的伤兵会被丢弃，也会损失部分士兵，请问是否执行？",
                       army.Leader()},
          .give = [army, home] { beginForcedMarch(army, home); },
          .reply = {"【" + army->Name + "】已往【" + home.Name() + "】撤退。"}};
}

FieldOrder orderDismissal(Army army) {
  const City home =
      army.influence() ? getNearestCity(army.story(), army.point(), {Look::mainCity, army->InfluenceID}) : City();
  const bool isCaravan = army->ArmyType == armyType::caravan;
  const std::string fate =
      home ? "武将和士兵将回到【" + home.Name() + "】，士兵直接融入城市人口"
           : fmt::format("因没有合适的据点，所有{}武将只能贬为庶民，士兵融入附近城市", isCaravan ? "商队" : "");
  const std::string cargo = army->extra.business_store.empty() ? ""
                            : home                             ? "，所载货物一并运回"
                                                               : "，所载货物尽数散失";
  return {.question = {fmt::format("{}原地解散后，{}{}，是否执行？", isCaravan ? "商队" : "部队", fate, cargo)},
          .give = [army, home] { dismissInPlace(army, home); }};
}
