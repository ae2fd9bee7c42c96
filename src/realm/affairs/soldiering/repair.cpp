#include "realm/affairs/soldiering/repair.hpp"

#include "realm/affairs/life/allegiance.hpp"
#include "realm/affairs/soldiering/dismissal.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/ways/nearest.hpp"
#include "store/story.hpp"

namespace {

void vacatePost(Army army, Hero officer) {
  if (army->LeaderID == officer->ID) army.LeaderID({});
  if (army->LieutenantID == officer->ID) army.LieutenantID({});
  if (army->CounsellorID == officer->ID) army.CounsellorID({});
}

// The city of his new faction to which a defector goes.
City homeOfDefector(Army army, Hero defector) {
  const City quarters = army.CityPosition();
  if (quarters && quarters->InfluenceID == defector->InfluenceID) return quarters;
  return getNearestCity(army.story(), quarters ? quarters.point() : army.point(), {.faction = defector->InfluenceID});
}

// One who stands in no city is left to the army's dismissal.
void releaseDefector(Army army, Hero defector) {
  const City city = army.story().cities[defector->Position];
  if (!city) return;
  vacatePost(army, defector);
  if (city->InfluenceID == defector->InfluenceID) return;
  if (!defector.influence()) setSimpleHero(defector);
  else if (const City home = homeOfDefector(army, defector)) defector.Position(home->ID);
}

void dropUnknownUnits(Army army) {
  ArmyRow& row = army.edit();
  for (int slot = 0; slot < armySlot::count; ++slot)
    if (row.ArmyCount[slot] > 0 && !army.story().reference.army_style.has(row.ArmyStyle[slot]))
      row.ArmyCount[slot] = row.HurtSoldier[slot] = 0;
}

}  // namespace

bool fixArmy(Army army) {
  if (!army) return false;
  const City quarters = army.CityPosition();
  bool isSound = army->isOut || (quarters && quarters->InfluenceID == army->InfluenceID);
  for (Hero officer : army.officers()) {
    if (army->isOut && officer->Position && !isPrisoner(officer)) officer.Position({});
    if (officer->InfluenceID == army->InfluenceID) continue;
    isSound = false;
    releaseDefector(army, officer);
  }
  if (isSound) dropUnknownUnits(army);
  else setArmyDismiss(army);
  return isSound;
}
