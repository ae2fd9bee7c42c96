#pragma once
#include "realm/affairs/battle/combatant.hpp"

// One blow of an army, plain or a tactic, with all that comes of it. The losses fall first; then the chosen target
// strikes back once, if it can. Both go into the turn's events. Either side may be gone afterwards.
void doAttackAction(Army army, const Combatant& target);
