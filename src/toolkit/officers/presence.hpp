#pragma once
// An officer as any window shows him: his portrait, and where he is.
#include <string>

#include "stage/pieces.hpp"
#include "store/records.hpp"

// Fills a holder, in place of what it held; the dead are grey.
void putPortrait(stage::Holder& holder, Hero hero, bool small = false);

// "宛", "宛 · 领兵", "刘邦军中", "赴宛途中".
std::string getWhereaboutsText(Hero hero);

// The city that he is in, or that his journey leads to.
City getCityOrGoal(Hero hero);
// Whether the map can show him: with his army, or there.
bool isToBeFound(Hero hero);
