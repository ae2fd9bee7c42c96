#pragma once
#include "store/records.hpp"

// Cities under siege, and cities that an enemy's stronghold keeps in fear.

// The hostile armies at the walls of its main city and outposts, and their men.
std::vector<Army> getSurroundArmy(City city);
double getArmyCount2Surround(City city);
// Whether the last after-phase found its main city besieged.
bool isSurround(City city);

// Whether a stronger foreign stronghold has this main city within reach.
bool isDeter(City city);
// The main cities that such a stronghold keeps in fear.
std::vector<City> getCitiesInFear(City stronghold);

// Early in the after-phase: finds the besieged cities, counts their rounds and wears their garrisons down.
void refreshCitySurround(StoryInfo& story);
// Late in the same phase: lifts the sieges whose armies have gone or made peace meanwhile.
void refreshCitySurround2(StoryInfo& story);
