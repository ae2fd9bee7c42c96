#pragma once
#include "store/records.hpp"

// A caravan unloads in a city of its faction: goods, food, profit, its leader's merit, and a little of the two cities' arts.
void unloadCaravan(Army army, City city);
