#pragma once
// The halls that need a sovereign.
#include "toolkit/global/played_game.hpp"

void openPalace(City place, PlayedGame game);
void openExaminationHall(City place, PlayedGame game);
