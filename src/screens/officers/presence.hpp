#pragma once
// An officer as any window shows him: his portrait, and where he is.
#include <string>

#include "stage/pieces.hpp"
#include "store/records.hpp"

// Fills a holder, in place of what it held; the dead are grey.
void putPortrait(stage::Holder& holder, Hero hero, bool small = false);

// "宛", "宛 · 领兵", "刘邦军中", "赴宛途中".
std::string getWhereaboutsText(Hero hero);

// Whether the map can show him: with his army, in his city, or at the goal of his journey.
bool isToBeFound(Hero hero);
// Closes all windows and goes there; does nothing when he is not to be found.
void showOnMap(Hero hero);
