#pragma once
#include "store/records.hpp"

// One running day of one army: it walks along its route, and then enters the city that it has reached, takes up a new
// route, or fights. Its steps go into the turn's events. Nothing happens for an army that is not on the map; the army
// may be gone afterwards.
void doAction(Army army);
