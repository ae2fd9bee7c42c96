#pragma once
#include "realm/throne/steward/advice.hpp"

// Of the other lords: treaties, tribute, captives, and a foe who is too mighty.
void adviseOnLords(std::vector<Advice>& lines, Influence faction);
