#pragma once
#include "store/records.hpp"

// The city passes to the army's faction: rewards, prisoners, the fate of its officials, plunder, and the end of a lord
// who has nothing left. Raiders without a lord found a faction there; without a leader they scatter instead.
void setCitySurrender(City city, Army army);
// Whether it was taken within the last ten days. It cannot be taken again so soon.
bool hasJustFallen(City city);
// Bandits of no faction who have set out for this city.
bool isLordlessRaid(Army army, City city);
