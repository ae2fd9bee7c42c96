#pragma once
// Shows what the rules have left for the player, one thing after the other.
#include <functional>

#include "toolkit/global/played_game.hpp"

// Opens the next thing, and calls back exactly once when the player is through with it. False: nothing waits.
bool showInformation(PlayedGame game, std::function<void()> done);
