#pragma once
#include <functional>

#include "store/records.hpp"

// Lets the player name a newborn. `closed` runs exactly once, however the window goes.
void openNaming(Hero child, std::function<void()> closed);
