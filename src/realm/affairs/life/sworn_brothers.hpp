#pragma once
#include "store/records.hpp"

// Men swear to be brothers, and learn from each other.

// Monthly: a man of the heartland swears brotherhood with up to two others of just his affinity. Says whether he did.
bool refreshSetupBrother(Hero hero);
// Seasonal: an officer of the player learns what his brothers are best at. Says whether he gained anything.
bool refreshSwornBrother2Skill(Hero hero);
