#pragma once
#include "store/records.hpp"
#include "toolkit/global/played_game.hpp"

constexpr int helpOnExaminations = 196;

// The candidates of the city's faction by degree, to be employed or sent home.
void openExaminations(City city, PlayedGame game);
