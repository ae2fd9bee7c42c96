#pragma once
// How a faction stands to all the others, and its dealings with them.
#include "store/records.hpp"

void openInfluenceLeague(Influence faction);
