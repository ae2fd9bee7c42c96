#pragma once
#include "base/calendar.hpp"
#include "store/records.hpp"

// What a city's fields yield at one harvest, and what its faction takes of that.

// Whether a region with that many harvests a year brings one in this month (0 to 11).
bool isHarvestMonth(int ripeness, int month);
// Whether any region does in this round.
bool isHarvestRound(Date date);

// The yield.
double getCityPerFoodWithoutTax(City city);
// What the harvest takes of it, and the windows show.
double getCityPerFood2(City city);
// The food tax as the land system means it, which stays within what its households can bear: for gifts and merits.
double getCityPerFood(City city);
// What that tax leaves to the people.
double getCityPerFoodForPeople(City city);

// The food that its people need until the year ends; the days until its next harvest.
double getFoodNeed2LastDays(City city);
double getNextHarvestDays(City city);
// Whether its people will find the granary empty before that harvest comes: it should be sent grain. Those of other lords
// do not live on it.
bool isShortOfGrain(City city);
