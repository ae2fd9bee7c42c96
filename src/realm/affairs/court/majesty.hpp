#pragma once
#include "store/records.hpp"

// Monthly: each hall of the palace betters a few cities, officers or factions anywhere in the realm, by its level and by
// the ability of the court official who looks after it.
void refreshPalace2KingEffect2(Hero king);
