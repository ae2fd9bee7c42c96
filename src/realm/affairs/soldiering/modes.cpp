#include "realm/affairs/soldiering/modes.hpp"

#include "realm/world/army/army.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/army/modes.hpp"
#include "realm/world/army/orders.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/officer/codes.hpp"
#include "store/story.hpp"

namespace {

bool canPay(Army army) { return !isArmy2Player(army) || army.influence()->Money >= getModePrice(army); }

bool canBuild(Army army) { return !isArmy2Player(army) || (canPay(army) && army.Leader()); }

bool canHide(Army army, Id skill) { return canBuild(army) && (!isArmy2Player(army) || getOfficerSkill(army, skill)); }

// From one mode into another the army goes on remembering what it really is. It ends its way, not its errand.
void takeUpMode(Army army, Id mode) {
  if (!isInMode(army)) army.edit().extra.army_type = army->ArmyType;
  army.edit().ArmyType = mode;
  halt(army);
}

void digIn(Army army, Id mode) {
  if (army->ArmyType == mode) return;
  takeUpMode(army, mode);
  endRetreat(army);
}

void payAndDigIn(Army army, Id mode) {
  if (army->ArmyType == mode || !canPay(army)) return;
  if (const double price = getModePrice(army); price > 0) {
    settleMoney(army.influence(), moneyAccount::armySetup, price, {.army = army->ID});
    if (const City home = army.story().cities[army->FromCity]) home.edit().extra.money += price;
  }
  digIn(army, mode);
}

struct ArrivalWork {
  ReachAction action;
  bool (*isEnabled)(Army);
  void (*begin)(Army);
  const char* refusal;
};
constexpr ArrivalWork arrivalWorks[] = {
    {ReachAction::camp, isCampModeEnabled, setArmyCampMode, "不能满足扎营建造条件，只能原地等待。"},
    {ReachAction::fortress, isFortressModeEnabled, setArmyFortressMode, "不能满足要塞建造条件，只能原地等待。"},
    {ReachAction::tower, isTowerModeEnabled, setArmyTowerMode, "不能满足箭塔建造条件，只能原地等待。"},
    {ReachAction::trap, isTrapModeEnabled, setArmyTrapMode, "不能满足陷阱建造条件，只能原地等待。"},
    {ReachAction::ambush, isAmbushModeEnabled, setArmyAmbushMode, "不能满足伏兵建造条件，只能原地等待。"},
};

}  // namespace

bool isCampModeEnabled(Army army) { return canPay(army); }
bool isTowerModeEnabled(Army army) { return canBuild(army); }
bool isFortressModeEnabled(Army army) { return canBuild(army); }
bool isTrapModeEnabled(Army army) { return canHide(army, heroSkill::trap); }
bool isAmbushModeEnabled(Army army) { return canHide(army, heroSkill::ambush); }

double getModePrice(Army army) {
  return isArmy2Player(army) ? std::max(0.0, army.story().reference.army_type[army->ArmyType].Price) : 0;
}

void setArmyCampMode(Army army) { payAndDigIn(army, armyType::camp); }
void setArmyTowerMode(Army army) { payAndDigIn(army, armyType::tower); }
void setArmyFortressMode(Army army) { payAndDigIn(army, armyType::fortress); }
void setArmyTrapMode(Army army) { payAndDigIn(army, armyType::trap); }
void setArmyAmbushMode(Army army) { payAndDigIn(army, armyType::ambush); }
void setArmyTowerMode2AI(Army army) { digIn(army, armyType::tower); }
void setArmyFortressMode2AI(Army army) { digIn(army, armyType::fortress); }

void setArmyExploreMode(Army army) {
  if (army->ArmyType == armyType::exploring) return;
  takeUpMode(army, armyType::exploring);
  if (const Hero leader = army.Leader()) leader.edit().isAction = 1;
}

bool doAction2MissionComplete(Army army) {
  if (!isArmy2Player(army)) return false;
  for (const ArrivalWork& work : arrivalWorks) {
    if (*army->extra.reach_action != static_cast<int>(work.action)) continue;
    if (work.isEnabled(army)) work.begin(army);
    else addPlayerInfo(army.story(), {.content = army->Name + work.refusal, .point = getArmyPosition(army)});
  }
  setReachAction(army, ReachAction::none);
  return true;
}
