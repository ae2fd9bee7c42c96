#pragma once
// The window in which a city is governed.
#include "store/records.hpp"

void openCityWindow(City place);
