#pragma once
#include <string>

#include "store/records.hpp"

// A throne changes hands.

// An emperor suffers no other: the deposed one whom he finds in the city loses his title and his court, and lives on
// there as a free man.
void endOldReign(City city, Influence emperor);
// No other reigns beside him, the years are counted anew, and he serves nobody: his master becomes his ally for a year.
void beginReign(Influence emperor);

// The player hears, before anything else, whom he has lost, who follows, and what changes with it. `state` is what the
// faction was called until then.
void announceNewRuler(Influence faction, Hero former, const std::string& state);
