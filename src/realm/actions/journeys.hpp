#pragma once
#include "store/records.hpp"

// The end of an officer's journey. The contents, and how one begins: realm/officer/travel.hpp.

void refreshHeroMove(Action action);
// He takes over the city, if it is still his faction's.
void refreshHeroMove2Leader(Action action);

// Gives a traveller a position again: the destination when he is welcome there, else a city of his faction, else,
// as a commoner, anybody's.
void receiveTraveller(Hero hero, City destination);
