#pragma once
#include "toolkit/global/played_game.hpp"

// The saves and autosaves, to go on with one. A running game ends only when the other has been read whole.
void openLoadGame();
// Writes the game into a new save, or over an old one. For the planning phase.
void openSaveGame(PlayedGame game);
