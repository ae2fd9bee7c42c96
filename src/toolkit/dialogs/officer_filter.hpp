#pragma once
// What to narrow a list of officers by. Cancelling calls nothing.
#include <functional>

#include "realm/world/officer/filter.hpp"

// `story` names the skills, traits and cultures on offer; `filter` is what stands there at first.
void openHeroFilter(const StoryInfo& story, HeroFilter filter, std::function<void(const HeroFilter&)> confirmed);

// Whether it asks for anything.
bool hasConditions(const HeroFilter& filter);
