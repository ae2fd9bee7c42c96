#pragma once
#include "realm/affairs/battle/combatant.hpp"

// Whom armies meet in the round that is about to be played, if each follows its way and nobody stops it.

// The days of the round on which a foe strikes somebody.
struct Encounter {
  int first = 0, end = 0;
  explicit operator bool() const { return first < end; }
};
// Nobody strikes others while he has his goal within his range, but a blow at a city falls on all armies around it.
Encounter getEncounter(Army foe, City place);
Encounter getEncounter(Army foe, Army target);
