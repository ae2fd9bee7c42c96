#pragma once
#include "toolkit/global/played_game.hpp"

// What is being built, the great works of the player's cities, or for a watcher of all, and the realm's express ways.
void openEngineeringRecord(PlayedGame game);
