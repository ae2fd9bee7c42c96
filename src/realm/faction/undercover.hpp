#pragma once
#include "store/records.hpp"

// The officer leaves the faction as if in anger, and is its spy from then on.
void addUndercover(Influence faction, Hero hero);
// Strikes the dead from the player's list of spies.
void refreshUndercover(Influence faction);
