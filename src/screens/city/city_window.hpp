#pragma once
// The window in which a city is governed, or another lord's is looked at. It steps through getCityTour(place).
#include "store/records.hpp"

void openCityWindow(City place);
enum class CityPage;
void openCityPage(City place, CityPage page);
