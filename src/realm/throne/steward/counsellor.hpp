#pragma once
#include <vector>

#include "store/records.hpp"

// What the player's counsellor sees to by himself: the functions of extra.counsellor_function, in that order.

// All that he can be charged with.
std::vector<Id> getCounsellorFunctions();
// A new one comes last.
void setCounsellorFunction(Influence faction, Id function, bool isOn);
// It changes places with the one before it.
void advanceCounsellorFunction(Influence faction, Id function);

// Once a month, as far as his energy lasts. What he leaves of it is lost.
void refreshInfluenceCounsellorFunction(Influence faction);
