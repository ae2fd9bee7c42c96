#pragma once
#include "store/story.hpp"

// Years as the court counts them. The highest-ranking faction of a culture gives it its reign title.

// The year of a round for the player's culture: "建安五年", or "二零零年" when no reign covers it.
std::string getYear2ReignTitle(const StoryInfo& story, int rounds);
