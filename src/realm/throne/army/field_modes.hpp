#pragma once
// Orders that change what an army in the field is doing where it stands.
#include "realm/throne/army/field_order.hpp"
#include "realm/world/army/codes.hpp"

// Why it has not the money or the officers to dig in that way; "" when it has.
std::string whyNoMode(Army army, ReachAction mode);
// Camp, fortress, tower or trap, here and now.
FieldOrder orderMode(Army army, ReachAction mode);
// Out of any such mode, as a battle army.
FieldOrder orderBackToBattle(Army army);

// Explorers begin to search where they stand, or stop.
FieldOrder orderExploring(Army explorers);
// A caravan takes up the next of its three ways of trading.
FieldOrder orderNextTradeMode(Army caravan);
const char* getTradeModeName(Army caravan);
