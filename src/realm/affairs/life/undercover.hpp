#pragma once
#include "store/records.hpp"

// The officer leaves the faction as if in anger, and is its spy from then on.
void addUndercover(Influence faction, Hero hero);
// Strikes the dead from the player's list of spies.
void refreshUndercover(Influence faction);
// The spy comes back into service and into the ruler's family: in that city or, without one, in any of the faction.
void removeUndercover(Influence faction, Hero spy, City city = {});
