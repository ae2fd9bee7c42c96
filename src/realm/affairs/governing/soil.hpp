#pragma once
#include "store/records.hpp"

// Every month: a main city's exhausted soil recovers, the faster the more land it has for each of its people.
void refreshCityEarth(City city);
