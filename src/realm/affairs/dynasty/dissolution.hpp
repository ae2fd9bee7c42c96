#pragma once
#include <string>

#include "store/records.hpp"

// The first step of a faction's end. Hidden, it cannot be ended a second time on the way; it is tied to nobody any
// longer, and its ruler's court is free.
void stepDown(Influence faction);
// For the chronicle: the player has ended a state. A chief whose following bears his own name is not one.
void recordFall(Influence state, Influence victor, const std::string& deed);
// The last step of a faction's end, when its cities, armies and officials have gone their ways. Its children, hidden
// people and courtiers pass to the heir, or to nobody; the timed processes that name it run out on the next day.
void dissolve(Influence faction, Influence heir = {});
