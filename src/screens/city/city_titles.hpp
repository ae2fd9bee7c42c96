#pragma once
#include <functional>

#include "stage/pieces.hpp"
#include "store/records.hpp"

// The cities that hold this year's titles. `closed` runs exactly once, however the window goes.
void openCityTitles(const StoryInfo& story, std::function<void()> closed = {});
// The emblems of one city's, side by side, in place of what the holder held.
void putCityTitles(stage::Holder& holder, City city);
