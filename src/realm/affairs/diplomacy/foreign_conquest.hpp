#pragma once
#include "store/records.hpp"

// The player hears of the first city that he takes. When one of the heartland takes his first from another people, his
// own cities rejoice, and that people's factions close ranks.
void setFirstSurrender2Culture(Influence conqueror, City city);
