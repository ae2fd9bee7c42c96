#pragma once
// How large the stage is. A mode of 0 is the full screen; any other is the share of the screen that the window takes
// on a desktop, and the stage's width over its height on a phone. Everything shown lays itself out again by itself.
#include "stage/geometry.hpp"

// Shows the stage in that mode and notes it in the settings record, which the caller may save.
void setWindowMode(double mode);

stage::Size rateWindowSize(stage::Size screen, double rate);
stage::Size mobileWindowSize(stage::Size screen, double ratio);
