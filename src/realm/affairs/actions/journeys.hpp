#pragma once
#include "store/records.hpp"

// The end of an officer's journey. The contents, and how one begins: travel.hpp.

void refreshHeroMove(Action action);
// He takes over the city, if it is still his faction's.
void refreshHeroMove2Leader(Action action);

// Gives a traveller a position again: the destination when he is welcome there, else a city of his faction, else,
// as a commoner, anybody's. One who has ended up with an army meanwhile stays with it.
void receiveTraveller(Hero hero, City destination);
// The same for one whose errand has fallen through, and who turns back to that city; nothing when he is not on the road.
void recallTraveller(Hero hero, Id home);
