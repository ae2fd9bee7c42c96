#pragma once
#include "store/records.hpp"

// All about an army of any kind and any faction: officers, units, deeds; of a caravan, its trade.
void openArmyDetails(Army army);
