#pragma once
#include "store/records.hpp"

// The faction gives itself up to the master with all it has; his officers in its prisons go home to `city`.
void setSurrender(Influence faction, Influence master, Id city);
// Frees the master's officers from the faction's prisons and sends them to his city; false when none was freed.
bool restoreHero(Influence faction, Id master, Id city);
// The faction becomes the master's vassal, and the enemy of its former one.
void setAttached(Influence faction, Influence master);
// The faction becomes the master's corps.
void setCorps(Influence faction, Influence master);
// Ends the tie, whichever of them served; the friendliness stays.
void removeAttached(Influence faction, Influence other);
// Whoever stops serving makes his master angry.
inline constexpr double masterOffended = 50;
void leaveMaster(Influence servant, Influence master);
