#pragma once
#include "store/records.hpp"

struct ArmyStyleRow;

// The armies that a city raises. Each stands in the city without men, officers or ID: fill it through Army(&row),
// then store it with addArmy.
ArmyRow makeArmyToFight(City city);
ArmyRow makeArmyToTransport(City city);
void nameAfterLeader(Army transport);  // when it sets out: many are on the road at a time
ArmyRow makeArmyToThief(City city);    // of no faction
ArmyRow makeArmyToBusiness(City city);
ArmyRow makeArmyToExplore(City city);
ArmyRow makeArmyToBuild(City city);

// The kinds of troops that the city can raise.
std::vector<const ArmyStyleRow*> getTargetArmyStyle(City city);

enum class Campaign { siege, field };
// Adds men to the main troops and chooses their style, the officers' units and, for the computer, boat and formation.
// It takes neither men nor money. False when the city raises no troops, or, after the change, the player cannot pay.
bool autoSetUpArmy(City city, Army army, double men, Campaign campaign, bool isComputer = false);
