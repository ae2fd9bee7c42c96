#pragma once
// The player's money and food: what the last turn brought, and what is to be expected.
#include "toolkit/global/played_game.hpp"

void openInfluenceMoney(PlayedGame game);
void openMoneyForecast(PlayedGame game);  // the same, at what a month will bring
void openInfluenceFood(PlayedGame game);
