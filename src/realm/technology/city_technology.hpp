#pragma once
#include "store/records.hpp"

// What a city has learnt, city->TechnologyID.

bool isHaveTechnology(City city, Id technology);
