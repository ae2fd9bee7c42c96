#pragma once
#include "store/records.hpp"

// At the new year the heavens decide what it will bring to sub-regions and to the computer's factions. Each omen is a
// timed process that runs out within the year: realm/affairs/actions/omens.hpp.
void doDivinationEvent(StoryInfo& story);
