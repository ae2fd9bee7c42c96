#pragma once
#include "store/records.hpp"

// Winning people over. Below 0 means yes.

// How the target answers this envoy's call to join his faction; 0 without a target. Draws one random number.
double getAdvisePrisonerSuccessful(Hero envoy, Hero target);
// The same before luck, which takes off about 50; and how likely a yes is, 0 to 1.
double getResistance(Hero envoy, Hero target);
double getPersuasionChance(Hero envoy, Hero target);
// How he answers an official of a city that has nothing else to do: affinity and loyalty weigh more.
double getAdvisePrisonerSuccessful2City(Hero official, Hero target);
// How an officer who has fallen into the captor's hands answers him. Rulers and temporary commanders never yield.
double getSurrenderOrFree(Hero hero, Influence captor);
