#pragma once
#include "toolkit/global/played_game.hpp"

// The player's main cities, or for a watcher all, with the coins that they have struck this year and are striking.
void openInfluenceCoin(PlayedGame game);
