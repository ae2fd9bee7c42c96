#pragma once
#include "store/records.hpp"

// Battle on the map: processes that are called in their place and do nothing yet.

// After its day's march an army takes the next city of its queue, follows its enemy, or strikes what is within range.
// True when it has struck.
bool chooseTargetAndAttack(Army army);
