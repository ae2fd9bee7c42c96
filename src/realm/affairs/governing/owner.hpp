#pragma once
#include "store/records.hpp"

// A city changes hands.

// Gives it to a faction, or to nobody, with its armies, officials, attached places and the places that follow it.
// Its governor's post falls vacant. Nothing happens when that is its owner already.
void setInfluence(City city, Id faction);
// Ends what an owner has set up here: switches, loans, posts, works and ship lines.
void resetCityProperty(City city);
// The special places of a capital's sub-region follow it; its towns do when its owner is strong enough.
void refreshSpecialityCityInfluence2Area(City capital);
