#pragma once
// Short lists round a city. A place that is picked from one is shown on the map, and the windows close.
#include "store/records.hpp"

void openAreaPlaces(City city);
void openAreaOfficials(City city);
void openAreaFood(City city);
void openNeighbourForces(City city);

// The treasures that lie hidden in it; a pick tells who could find one.
void openTreasureSearch(City city);
