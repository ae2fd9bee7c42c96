#pragma once
#include <vector>

#include "store/records.hpp"

// The looks that such a city has a slot for (constants/slots.json), and those that only this one may build.
std::vector<Id> getCitySlots(City city);
