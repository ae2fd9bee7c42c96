#pragma once
#include "store/records.hpp"

// What academies need.

// The seven groups of supplies, each with the goods that can stand for it.
const Map<std::vector<Id>>& DATA_LEARNING();
// What a season costs in which an academy lets the buildings of one city raise their culture.
double getEducationFee(City city);
