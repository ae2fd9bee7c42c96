#pragma once
#include "store/records.hpp"

// What goes in and out of the granaries of cities.

// Once a month: the people of the player's main city eat, and thrive or starve.
void refreshCityFood2People(City city);
// Once a month: a store house evens out the granaries of its neighbours.
void refreshAllocateFood(City storeHouse);
// Once a month: a granary office buys grain where there is plenty and sells it where there is little.
void refreshCityCapacityAction(City office);
// Appends to a granary office's records.
void setCityFoodCapacityRecord(City office, const GranaryRecord& record);
