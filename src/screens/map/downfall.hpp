#pragma once
#include <string>

// Tells the player that his faction has ended in that round. However he closes the notice, the game ends.
void openDownfall(const std::string& faction, int round);
