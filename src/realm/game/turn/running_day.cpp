#include "realm/game/turn/running_day.hpp"

#include "realm/affairs/actions/dispatch.hpp"
#include "realm/affairs/battle/casualties.hpp"
#include "realm/affairs/battle/march.hpp"
#include "realm/affairs/governing/outposts.hpp"
#include "realm/affairs/soldiering/dismissal.hpp"
#include "realm/affairs/soldiering/recovery.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/common/achievements.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/history.hpp"
#include "store/factions.hpp"
#include "store/story.hpp"
#include "store/turn_state.hpp"

namespace {

bool mustDisband(Army army) {
  if (army->isOut > 0) return isWipedOut(army);
  return !army.CityPosition() || !(isMilitary(army) || army->ArmyType == armyType::caravan);
}

void refreshArmyPerDay(Army army) {
  if (mustDisband(army)) {
    if (army->isOut > 0) disbandArmy(army, inYellow(army->Name) + "兵员损失殆尽，余部溃散。");
    else setArmyDismiss(army);
    return;
  }
  if (army->isOut > 0 && (isMilitary(army) || army->ArmyType == armyType::bandits))
    for (Hero officer : army.officers()) setHistory2BattleDays(officer, 1);
  refreshArmyMorale(army);
  if (army) refreshArmyStatus(army);
}

void refreshInfluencePerDay(Influence faction) {
  InfluenceExtra& counters = faction.edit().extra;
  if (counters.city_beattacked > 0) {
    counters.city_peace_days = counters.city_beattacked = 0;
    return;
  }
  counters.city_peace_days += 1;
  if (!isInfluence2Player(faction)) return;
  offerAllTiers(faction.story(), "Peace_Day", counters.city_peace_days);
}

}  // namespace

Steps playRunningDays(StoryInfo& story) {
  for (int day = 1; day <= daysPerRound; ++day) {
    story.turn.nActionDays = day;
    co_yield look;

    const std::vector<Army> marching = story.armies.where(isOnMap);
    for (Action action : story.actions.all()) {
      doAction(action);
      co_yield rest;
    }
    for (Army army : marching) {
      if (army) doAction(army);
      co_yield rest;
    }
    co_yield look;

    for (Army army : story.armies.all()) refreshArmyPerDay(army);
    for (City city : getFortifiedCities(story)) refreshCityDefensePerDay(city);
    for (Influence faction : getAllInfluence2Show(story)) refreshInfluencePerDay(faction);
  }
}
