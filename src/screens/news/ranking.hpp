#pragma once
#include "store/information.hpp"

// The best officers of the realm, and those who have gained most in the season.
void openRanking(const StoryInfo& story, std::vector<news::ChartRow> chart, std::function<void()> closed = {});
