#pragma once
#include <functional>

#include "store/records.hpp"

// Sends officers of the city on an errand in and around it; `refresh` runs when they have gone.
void openCityExplore(City city, std::function<void()> refresh = {});
