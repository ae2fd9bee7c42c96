#pragma once
#include "store/records.hpp"

// What a city's fields yield at one harvest, and what its faction takes of that.

// The yield.
double getCityPerFoodWithoutTax(City city);
// The food tax as it is estimated, and as the computer's factions collect it.
double getCityPerFood(City city);
// The food tax that the player collects from a given yield. It may exceed the yield: the caller caps it.
double getCityPerFood2(City city, double yield);
// What that tax leaves to the people.
double getCityPerFoodForPeople(City city);

// The food that its people need until the year ends; the days until its next harvest.
double getFoodNeed2LastDays(City city);
double getNextHarvestDays(City city);
