#pragma once
#include "realm/world/city/place.hpp"

// What a city gets, once, for winning a title.
void rewardTitle(City city, CityTitle title);
