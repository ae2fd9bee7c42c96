#pragma once
#include "realm/affairs/battle/combatant.hpp"

// After its day's march an army takes the next city of its queue, follows its enemy, or strikes what is within range.
// True when it has struck; it may be gone afterwards.
bool chooseTargetAndAttack(Army army);

// An outpost that was stormed within the last ten days. Its city mans it anew each round, but it can't be taken again so
// soon: whoever is after the city goes on.
bool isOvercomeOutpost(City city);

// What it was sent against, once it stands where it can strike.
Combatant getTargetInReach(Army army);

// The place of that faction which the army is out to take, or which it strikes on its way elsewhere.
City getPlaceUnderAttack(Army foe, Influence faction);
// All who are out to take the city, or strike it or its outposts in the round that is about to be played, wherever they
// are going.
std::vector<Army> getAttackers(City city);
