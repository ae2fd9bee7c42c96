#pragma once
// People become soldiers.
#include "store/records.hpp"

// That many of a place's people join a city's garrison, or its reserves, as far as there are any and there is room.
void draftToGarrison(City from, City to, double men);
void draftToReserves(City from, City to, double men);

// The computer keeps no more than a fifth of a city's people under arms.
bool hasRoomForConscripts(City city);

// How many of a place's people the next season calls up; how many then join a city's reserves, from its towns as well.
double getSeasonsConscripts(City city);
double getSeasonsReserves(City city);
// Every season: the player's cities conscript into their reserves, the computer's into their garrisons. A town sends
// its men to the capital of its sub-region.
void updateNormalSoldier(City city);
// Every month: the governor of the player's headquarters raises a garrison among the people of the nearest city, unless
// he is told not to.
void refreshAutoSoldier2N110(City facility);
