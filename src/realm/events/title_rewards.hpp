#pragma once
#include "realm/city/place.hpp"

// What a city gets, once, for winning a title.
void rewardTitle(City city, CityTitle title);
