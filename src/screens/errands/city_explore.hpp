#pragma once
#include "toolkit/global/played_game.hpp"

// Sends officers of the city on an errand in and around it.
void openCityExplore(City city, PlayedGame game);
