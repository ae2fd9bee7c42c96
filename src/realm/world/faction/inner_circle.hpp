#pragma once
#include <string>
#include <vector>

#include "store/records.hpp"

// Of a thousand officers and a hundred cities the player reads in his reports. These are told to him at once.

// The ruler, his family, his counsellor and his ministers.
std::vector<Hero> getInnerCircle(Influence faction);
// A ruler, anybody's, or one of the player's inner circle.
bool isProminent(Hero hero);
