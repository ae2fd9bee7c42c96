#pragma once
#include "store/records.hpp"

// Every round: the running totals, the food price, and the counters whose period has ended.
void refreshInfluenceInfo(Influence faction);
// Clears the counters of a faction that the player gives up.
void resetInfluenceProperty(Influence faction);
// Counts its fame from nothing.
void refreshInfluenceFamous(Influence faction);
