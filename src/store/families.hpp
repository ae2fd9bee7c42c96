#pragma once
#include "store/story.hpp"

// Stores a family under a new ID, "F" and a number, and gives that ID. It is read with story.families[id].
Id addHeroFamily(StoryInfo& story, FamilyRow family);

// Removes the row alone: its members must have left it.
void clearHeroFamily(StoryInfo& story, Id family);
