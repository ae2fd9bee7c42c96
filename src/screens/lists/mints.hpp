#pragma once
#include "store/records.hpp"

// The main cities, with the coins that they have struck this year and are striking. No faction: the whole realm.
void openInfluenceCoin(Influence faction);
