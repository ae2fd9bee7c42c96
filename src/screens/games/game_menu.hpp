#pragma once
#include "toolkit/global/played_game.hpp"

// The menu of a running game: saving, loading, settings, leaving.
void openGameFunction(PlayedGame game);
