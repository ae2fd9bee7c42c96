#pragma once
#include "store/records.hpp"

// What the scripted event of that ID does for the faction; most only tell a story. Whoever or whatever it names and
// does not find is left out.
void applyScriptedEffect(Influence faction, Id event);
