#pragma once
#include "store/records.hpp"

// What a siege does, round by round. Who stands at the walls: realm/world/city/siege.hpp.

// Early in the after-phase: finds the besieged cities, counts their rounds and wears their garrisons down.
void refreshCitySurround(StoryInfo& story);
// Late in the same phase: lifts the sieges whose armies have gone or made peace meanwhile.
void refreshCitySurround2(StoryInfo& story);
