#pragma once
#include "store/records.hpp"

// From the fourth year on, once a season: where the player is about to take a city, a lord next to it throws in the
// men that are still lacking, to have it for himself or to keep it.
void refreshInfluenceFocusAttackCity(Influence faction);
