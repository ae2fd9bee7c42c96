#pragma once
#include "store/records.hpp"

// Setting out and turning back.

// It leaves its city with full morale and stands on the first cell of its route, or, without one, before the gate.
void setArmyOutside(Army army);
// An army on the map turns home, or against the nearest city when it has no home. Without a way it is dismissed.
void setArmyRetreat(Army army);
