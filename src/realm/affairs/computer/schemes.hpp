#pragma once
#include "store/records.hpp"

// Every year: corrupt officials begin their schemes, one of each kind in a faction. Only the player is robbed by his
// officials; any lord may be betrayed.
void refreshCorruption(Influence faction);
