#pragma once
#include <functional>

/// The cities that hold this year's titles. `closed` runs exactly once, however the window goes.
void openCityTitles(std::function<void()> closed = {});
