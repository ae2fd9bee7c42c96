#pragma once
#include "store/records.hpp"

// How many men an officer may lead: the sum of four parts, kept in his ArmyCount.

// What everybody may lead.
inline constexpr double leastCommand = 10000;

void refreshArmyCount(Hero hero);
// The part that his offices add.
double getArmyCount2Conferment(Hero hero);
