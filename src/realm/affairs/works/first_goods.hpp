#pragma once
#include "store/records.hpp"

// Gives a new site the first goods of its look, some of them by chance.
void setNewCitySpeciality(City site);
