#pragma once
#include "realm/world/city/codes.hpp"
#include "store/records.hpp"

// A city's event lasts one round. Locusts, plague and riot may pass to its neighbours before they end.

// Marks up to two neighbours, which get the calamity in the after-phase.
void spreadCalamity(City city);
// The city is calm again. One that has had a calamity cannot catch it for a season.
void endCityEvent(City city);
