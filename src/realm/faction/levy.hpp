#pragma once
#include "store/records.hpp"

// Raises the men for an all-out attack from that city: first all reserves of the faction, then its people. Returns
// how many; 0, and nobody is taken, when it cannot raise them.
double getAllArmyCountFromInfluence(Influence faction, City city);
