#pragma once
// One faction at a glance: ruler, land, forces, stores.
#include "store/records.hpp"

// Not `clickable`, as for a faction that makes an offer, only its map takes taps.
void openInfluenceInformation(Influence faction, bool clickable = true);
// The provinces in which it holds commanderies, and which of them it lacks.
void openInfluenceAreaDetails(Influence faction);
