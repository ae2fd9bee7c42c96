#pragma once
#include "builder/tables/tables.hpp"

namespace builder {

// Whether officers, offices, treasures, places, factions and armies fit one another. Expects all references to hold.
void checkRealm(const Tables&, Faults&);

}  // namespace builder
