#include "realm/affairs/actions/unseen_marches.hpp"

#include "realm/affairs/actions/process.hpp"
#include "realm/affairs/soldiering/arrival.hpp"
#include "realm/affairs/soldiering/dismissal.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/faction.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"

void QuickCaravan::fields(Fields& f) {
  using Self = QuickCaravan;
  F(army, "army"), F(influence, "influence");
}

void ForcedMarch::fields(Fields& f) {
  using Self = ForcedMarch;
  F(army, "army"), F(influence, "influence"), F(target_city, "city"), F(city, "city");
}

namespace {

City firstOwnCity(Army army, Id first, Id second) {
  const City city = cityOfFaction(army.story(), first, army->InfluenceID);
  return city ? city : cityOfFaction(army.story(), second, army->InfluenceID);
}

}  // namespace

void refreshBusinessQuickMode(Action action) {
  const Army caravan = action.story().armies[action->army];
  if (!caravan) return;
  if (const City city = firstOwnCity(caravan, caravan->TargetCity, caravan->FromCity)) setArmyInside(caravan, city);
  else setArmyDismiss(caravan);
}

void refreshForcedMarch(Action action) {
  const auto march = decode<ForcedMarch>(action->Content);
  const Army army = action.story().armies[march.army];
  if (!army) return;
  City city = firstOwnCity(army, march.target_city, march.city);
  if (!city && army.influence()) city = getInfluenceTargetCity(army.influence());
  const std::string fate = city ? "已到达【" + city.Name() + "】。" : "被迫解散。";
  addMutingInfo(army.influence(), {"部队【" + army->Name + "】" + fate, noteTopic::marches});
  if (city) stationArmy(army, city);
  else setArmyDismiss(army);
}
