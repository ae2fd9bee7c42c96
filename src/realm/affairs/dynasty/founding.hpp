#pragma once
#include "store/records.hpp"

// Stores a faction of the lowest rank that bears his name, with a small treasury and a flag of its own. It names him
// as its ruler, but he has yet to join it, and it has no city.
Influence foundFaction(Hero founder);
