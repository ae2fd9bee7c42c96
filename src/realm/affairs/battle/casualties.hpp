#pragma once
#include "realm/affairs/battle/combatant.hpp"

// An army's losses in battle.

// Its units lose men from the first to the last, some dead and some wounded; its faction and its officers pay for it.
void takeLosses(Army army, double men);
// The same, to the hitter's credit. An army that has no man left is destroyed, and is gone afterwards.
void setAttackDamage(Army army, const Combatant& hitter, double men);
// Whether a tactic has left a fighting army without a man. Such an army disbands at the end of the day.
bool isWipedOut(Army army);
// The hitter's merit and records for so many men killed.
void creditKills(const Combatant& hitter, double men);
