#pragma once
#include "store/records.hpp"

// Once a round: a main city of the computer chooses a target, and sends armies against it when it is clearly the
// stronger. Says whether it did.
bool sendArmyToAttackCity(City city);

// The faction that this one would rather fight than any other: an enemy before a neutral, then the least friendly.
// None when it is in league with all.
Influence getAttackCityByInfluence(Influence faction);
