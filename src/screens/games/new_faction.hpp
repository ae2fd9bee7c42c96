#pragma once
#include "screens/games/begin.hpp"
#include "screens/games/shelves.hpp"

// Whom to play in a scenario that has been read. `closed` is called however the window goes.
void openNewFaction(GameFile game, Scenario scenario, std::function<void()> closed);
