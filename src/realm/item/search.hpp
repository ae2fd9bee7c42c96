#pragma once
#include "store/records.hpp"

// The search for a hidden treasure: it is found when the searcher's score and its own make less than 0.
// Luck runs from 0, the best, to 1.

// How hard it is to find, which is also its worth.
double getItemProbability(Item item, double luck = 1);
// The lower, the better he searches.
double getSuccess2Item(Hero hero, double luck = 1);
