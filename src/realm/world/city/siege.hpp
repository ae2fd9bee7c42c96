#pragma once
#include "store/records.hpp"

// Cities under siege, and cities that an enemy's stronghold keeps in fear.

// Whether an army that is out against that place stands close enough.
bool isAtTheWalls(Army army, City target);
// The hostile armies at the walls of its main city and outposts, and their men.
std::vector<Army> getSurroundArmy(City city);
double getArmyCount2Surround(City city);
// Whether the last after-phase found its main city besieged.
bool isSurround(City city);

// Whether a stronger foreign stronghold has this main city within reach.
bool isDeter(City city);
// The main cities that such a stronghold keeps in fear.
std::vector<City> getCitiesInFear(City stronghold);
