#pragma once
#include "store/records.hpp"

// How many men an officer may lead: the sum of four parts, kept in his ArmyCount.

// What everybody may lead.
inline constexpr double leastCommand = 10000;

void refreshArmyCount(Hero hero);
double getArmyCount5Identity(Hero hero);
double getArmyCount2Conferment(Hero hero);
double getArmyCount2Credit(Hero hero);
double getArmyCountByItems(Hero hero);
