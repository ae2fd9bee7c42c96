#pragma once
#include "store/records.hpp"

// The first city that a player of the heartland takes from another people: his own cities rejoice, and that people's
// factions close ranks.
void setFirstSurrender2Culture(Influence conqueror, City city);
