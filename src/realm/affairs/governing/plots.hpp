#pragma once
#include "store/records.hpp"

// What begins and ends on the plots of a city.

// Who come to work in a new building of this city.
double getFirstWorkers(City parent);
// Gives a new building its share of its city's land, people and values. Draws twenty random numbers.
void inheritFromParent(City building, City parent);
// Builds a random fitting facility on an empty plot of a computer faction, when a new game begins.
void autoSetupAttachedCity(City plot);
// Turns a building back into an empty plot.
void clearCity2Attached(City building);
