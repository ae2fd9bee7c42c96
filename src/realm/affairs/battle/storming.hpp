#pragma once
#include "store/records.hpp"

// One blow of an army at a place. It costs the garrison men, then the armies within, and wears the walls down.
// A place without defenders falls, and may be razed; the army may be gone afterwards. Nothing happens to its own.
void setAttackDamage(City city, Army army, double men);
// What one such blow takes from the walls while they stand firm; once they are breached, from them and from each value of
// the town.
double getWallDamage(City city, Army army);
double getTownDamage(City city, Army army);
