#pragma once
#include "store/records.hpp"

// Yearly: from thirteen on a child may come of age and find its place. Until then it grows by the city that it lives
// in, unless it is the player's to teach. A grown daughter may marry in the year in which she is eighteen.
void refreshChildrenStatus(Hero child);
