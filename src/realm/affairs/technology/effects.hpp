#pragma once
#include "store/records.hpp"

// What a technology does once, as a city learns it: to the city, its neighbours, its officials, armies and faction.
void applyTechnologyEffect(City city, Id technology);
