#pragma once
#include "store/records.hpp"

// The search for a hidden treasure: it is found when the searcher's score and its own make less than 0.
// Luck runs from 0, the best, to 1.
constexpr double middlingLuck = 0.5;

// How hard it is to find, which is also its worth.
double getItemProbability(Item item, double luck = 1);
// The lower, the better he searches.
double getSuccess2Item(Hero hero, double luck = 1);

// The treasures that lie in a city and belong to nobody.
std::vector<Item> getHiddenTreasures(City city);
// The five of a faction's officers, at most, who would very likely find one; the surest first.
std::vector<Hero> getLikelyFinders(Influence faction, Item item);
