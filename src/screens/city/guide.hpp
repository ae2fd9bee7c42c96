#pragma once
// The walk through the city window that a new player is given once.
#include "stage/layout.hpp"

// Lies over the layout and takes every tap until its last step.
void showCityGuide(stage::Layout& layout);
