#pragma once
#include "store/records.hpp"

// What the holders of the player's offices do of their own accord.

// Weapons for the cities, long life and good opinion for the officers, the friendship of one other faction.
void refreshInfluenceConfermentEffect2Month(Influence faction);
// Farmland, ore, prosperity and culture.
void refreshInfluenceConfermentEffect2Season(Influence faction);
