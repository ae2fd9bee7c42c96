#pragma once
#include <vector>

#include "store/records.hpp"

// Whether he governs a city or serves in an army of his faction.
bool holdsPost(Hero hero);
// The faction's officers who serve it, are in no prison and hold no post; the ruler may be one.
std::vector<Hero> getIdleOfficers(Influence faction);
