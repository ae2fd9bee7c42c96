#pragma once
#include <string>

#include "store/records.hpp"

// Where a faction can get a good, for every window that asks for one: "咸阳每旬产30份", "可在陈留建官署". Where its own
// places would need more than a year for what is missing, both.
std::string describeMakers(Influence faction, Id good, double missing = 1);
// The same of those of which it has too little, a line for each of the first few; "" when it has enough of all.
std::string describeMakersOfLacking(Influence faction, const Stock& wanted);
