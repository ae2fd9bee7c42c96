#pragma once
#include <string>

#include "store/records.hpp"

// Where a faction can get a good, for every window that asks for one: "咸阳、蓝田出产", "可在陈留建官署".
std::string describeMakers(Influence faction, Id good);
// The same of those of which it has too little, a line for each of the first few; "" when it has enough of all.
std::string describeMakersOfLacking(Influence faction, const Stock& wanted);
