#pragma once
#include "store/records.hpp"

// An army that has stopped and dug in. A mode is a type of its own; the army remembers what it was.
// How it takes one up: realm/affairs/soldiering/modes.hpp.

bool isInMode(Army army);
// Whether its type keeps it where it stands: a mode, or a building site.
bool isFixedInPlace(Army army);
// A camp whose men have taken heart again. The computer's is struck then; the player's waits for his order.
bool isRestedCamp(Army army);
// A tower or a fortress, which takes aim from where it stands.
bool isEntrenched(Army army);

// Back to what it was before it took up a mode; harmless for an army that is in none.
void setArmyNormalMode(Army army);
