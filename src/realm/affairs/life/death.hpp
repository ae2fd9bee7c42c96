#pragma once
// The end of a life. The row stays, hidden; the dead hold no post, no army and no treasure.
#include "store/records.hpp"

// He dies of illness, and whatever he ruled passes on. In a game without death only temporary commanders leave so.
void setDeath(Hero hero);
// The faction has him executed and takes his treasures. Telling of it is the caller's.
void bePutToDeath(Hero hero, Id faction);
// The wives and courtiers of a deposed emperor become free people.
void resetSimpleHero2King(Hero king);
