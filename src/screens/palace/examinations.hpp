#pragma once
#include "screens/map/played_game.hpp"
#include "store/records.hpp"

// The candidates of the city's faction by degree, to be employed or sent home.
void openExaminations(City city, PlayedGame game);
