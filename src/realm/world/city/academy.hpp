#pragma once
#include "store/records.hpp"

// What academies need, and what they do for other cities.

// The seven groups of supplies, each with the goods that can stand for it.
const Map<std::vector<Id>>& DATA_LEARNING();

// Once a season: the player pays an academy to let the buildings of the cities it supports raise their culture.
void refreshCityVitalizeEducation(City academy);
// What a season of that costs for one city.
double getEducationFee(City city);
