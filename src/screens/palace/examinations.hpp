#pragma once
#include "screens/map/played_game.hpp"
#include "store/records.hpp"

constexpr int helpOnExaminations = 196;

// The candidates of the city's faction by degree, to be employed or sent home.
void openExaminations(City city, PlayedGame game);
