#pragma once
#include "store/records.hpp"

// At new year: four or more of the computer's lords who dislike the faction ally against it, if it is the player's or
// as large as any of them. Says whether they did.
bool refreshInfluenceLeague(Influence target);
// Every season: a vassal or a corps pays each of its masters about a tenth of its money and its food.
void refreshAttachedInfluence(Influence vassal);
// The part of what it has that a faction is likely to pay them; what it is likely to get of its own vassals' money or food.
double getTributeShare(Influence vassal);
double getTributeTo(Influence master, Amount InfluenceRow::*stock);
