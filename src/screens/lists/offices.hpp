#pragma once
#include "store/records.hpp"
// The offices that the player's rank and culture allow, and who holds them.
void openInfluencePosition(Influence faction);
