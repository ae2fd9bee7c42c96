#pragma once
#include <vector>

#include "store/records.hpp"

// Men who have sworn to be brothers.

std::vector<Hero> getSwornBrother(Hero hero);
bool isSwornBrother(Hero hero, Id other);
// These two change his side of the bond only.
void addSwornBrother(Hero hero, Id other);
bool removeSwornBrother(Hero hero, Id other);
