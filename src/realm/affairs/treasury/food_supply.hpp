#pragma once
#include "store/records.hpp"

// What becomes of a faction's food beside harvest and rations.

// At the end of the year, what it cannot store is lost.
void refreshLostFood(Influence faction);

// Draws anew how much food one unit of money buys, which FoodPrice keeps.
void refreshFoodPrice(Influence faction);

// A computer faction buys food every round, and is granted some every season, but only while it lacks any: the grants
// alone would bring ten times what its armies eat.
void buyFood2AI(Influence faction);
void refreshAddFood2AI(Influence faction);
