#pragma once
// Where a command can send somebody or something, and how long that takes.
#include "store/records.hpp"

// Of the same faction, the nearest first: its other main cities; the same, then the lesser places by themselves where an
// officer may stay.
std::vector<City> getOtherMainCities(City city);
std::vector<City> getOtherPlaces(City city);

// For people and goods: at least one day.
int getDaysBetween(City from, City to);
// For an officer who stands in a place; 0 when he is there.
double getDaysTo(Hero hero, City goal);
