#pragma once
#include "store/records.hpp"

struct ArmyEffect;

// The goods that an army is equipped with, and the badges that it has earned.

// The product of one factor over both: getEquipmentFactor(army, &ArmyEffect::attack).
double getEquipmentFactor(Army army, double ArmyEffect::*factor);
// 1 and the wounded that both heal in a round.
double getRecover2Equipment(Army army);

bool isHaveBadge(Army army, Id badge);
// How far its deeds go towards a badge; 100 earns it.
double getScore2Badge(Army army, Id badge);
