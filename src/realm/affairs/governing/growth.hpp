#pragma once
#include "store/records.hpp"

// A city's people grow, move away or turn bandit.

// The raw growth of a season; in the player's cities it may be negative or have a fraction.
double getCityAddPeople(City city);
// The births of a season, as far as its fields feed them.
double getBirths(City city);
// What the next season adds to its people by them: nothing where a city has outgrown its repute.
double getSeasonsGrowth(City city);

// Once a season: a main city grows, and some of the newcomers found households.
void updatePeople(City city);
// Once a season: an overcrowded city of the player sends people to its roomiest neighbour.
void autoImmigrantPeople(City city);
// Whether bandits rose against a badly kept city. The caller asks only while the player's settings allow bandits.
bool setThiefToCity(City city);

// Once a month: an open border costs order, walls, loyalty and farming; towns and villages drift by themselves.
void refreshBorderCityProperty(City city);
void refreshCityProperty2L9(City town);
