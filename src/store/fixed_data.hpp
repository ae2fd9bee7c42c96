#pragma once
#include "store/story.hpp"

// Corrects officers of scenarios whose files are no longer changed. Once for a new game, never for a loaded one.
void fixedData(StoryInfo& story);
