#pragma once
#include "store/records.hpp"
#include "toolkit/global/played_game.hpp"

// A new army, with the best that the city has filled in; or one that stands in a city, as it is.
void openMuster(City city, PlayedGame game);
void openRemuster(Army army, PlayedGame game);
