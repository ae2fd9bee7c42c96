#pragma once
#include "realm/affairs/battle/combatant.hpp"

struct ArmySkillRow;

// The numbers of a tactic against an enemy. Both draw lots.

// Whether it lands; else the target sees through it.
bool checkSkillZhong(const Combatant& user, Id tactic, const Combatant& target);
// The men whom it costs when it does. An army's tactic never takes more than there are.
double getTacticLoss(const Combatant& user, const ArmySkillRow& tactic, const Combatant& target);
