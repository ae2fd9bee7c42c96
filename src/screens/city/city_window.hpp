#pragma once
// The window in which a city is governed, or another lord's is looked at. It steps through getCityTour(place).
#include "toolkit/global/played_game.hpp"

void openCityWindow(City place, PlayedGame game);
enum class CityPage;
void openCityPage(City place, CityPage page, PlayedGame game);
