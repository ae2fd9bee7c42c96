#pragma once
#include "store/records.hpp"

// What is being built, the great works of its cities, and the realm's express ways. No faction: the whole realm.
void openEngineeringRecord(Influence faction);
