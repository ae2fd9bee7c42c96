#pragma once
#include "store/records.hpp"

// An army stops and digs in.

// Whether it can pay for the mode and has the officers for it. The computer's armies always can.
bool isCampModeEnabled(Army army);
bool isTowerModeEnabled(Army army);
bool isFortressModeEnabled(Army army);
bool isTrapModeEnabled(Army army);
bool isAmbushModeEnabled(Army army);
// What a change of mode costs it now.
double getModePrice(Army army);

// Each takes the price from the player and pays it to the army's home city; nothing happens when he cannot pay.
void setArmyCampMode(Army army);
void setArmyTowerMode(Army army);
void setArmyFortressMode(Army army);
void setArmyTrapMode(Army army);
void setArmyAmbushMode(Army army);

// These cost nothing.
void setArmyTowerMode2AI(Army army);
void setArmyFortressMode2AI(Army army);
void setArmyExploreMode(Army army);

// The player's army does what it is to do at the end of its way, or he is told why not. False for the computer's armies.
bool doAction2MissionComplete(Army army);
