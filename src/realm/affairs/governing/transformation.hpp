#pragma once
#include "store/records.hpp"

// Every turn: goods that ripen into others do so in the stocks of cities and works, one step at a time. Passes take on
// the values of their main cities, but for the walls, which are theirs.
void refreshCitySpeciality2Transformation(StoryInfo& story);
