#pragma once
#include "store/records.hpp"

// Every round: some of a city's wounded return to its garrison. In the player's cities somebody who has distinguished
// himself among them may come to light.
void recoverHurtSoldier(City city);
// Up to that many return at once; those for whom the garrison has no room join the reserves. Gives how many did.
double healGarrison(City city, double men);
// All of them.
void restoreWounded(City city);
