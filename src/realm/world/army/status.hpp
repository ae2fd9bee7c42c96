#pragma once
#include <string>

#include "store/records.hpp"

// High spirits and chaos, which last for some days.

void setArmyNormal(Army army);
// Without a number of days the officers decide how long it lasts. High spirits also raise the morale.
void setArmyEncourage(Army army, double days = 0);
// Nothing, and false, for an army that its leader's figure keeps in order.
bool setArmyChaos(Army army, double days = 0);
// One of the three by its code; any other code changes nothing.
void setArmyStatus(Army army, Id status);

// What its status is called.
std::string getArmyStatus(Army army);
bool isChaos(Army army);
// Whether it was, on some day of the round that has just ended.
bool wasInChaos(Army army);
