#pragma once
#include <vector>

#include "store/records.hpp"

// Men who have sworn to be brothers, and what they learn from each other.

std::vector<Hero> getSwornBrother(Hero hero);
bool isSwornBrother(Hero hero, Id other);
// These two change his side of the bond only.
void addSwornBrother(Hero hero, Id other);
bool removeSwornBrother(Hero hero, Id other);

// Monthly: a man of the heartland swears brotherhood with up to two others of just his affinity. Says whether he did.
bool refreshSetupBrother(Hero hero);
// Seasonal: an officer of the player learns what his brothers are best at. Says whether he gained anything.
bool refreshSwornBrother2Skill(Hero hero);
