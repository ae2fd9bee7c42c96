#pragma once
#include <vector>

#include "store/records.hpp"

// Marriages between ruling houses.

// The grown, unmarried and free daughters of all other rulers.
std::vector<Hero> getRulersDaughters(Influence faction);
// She joins his faction: as consort if he is its ruler. Says whether that has made the two houses allies for a year;
// those who were tied already stay as they were.
bool marryRulersDaughter(Hero groom, Hero bride);
