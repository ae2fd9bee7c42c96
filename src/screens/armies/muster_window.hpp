#pragma once
#include "screens/map/played_game.hpp"
#include "store/records.hpp"

// A new army, with the best that the city has filled in; or one that stands in a city, as it is.
void openMuster(City city, PlayedGame game);
void openRemuster(Army army, PlayedGame game);
