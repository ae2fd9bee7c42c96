#pragma once
// The walk through the city window that a new player is given once.
#include "stage/layout.hpp"

/// Lies over the layout and takes every tap until its last step; then it switches itself off in the settings.
void showCityGuide(stage::Layout& layout);
