#pragma once
#include "store/records.hpp"

// The men whom an office brings its holder. They gather once a season: else an office that the player took back and gave
// away again, from army to army, would raise them anew each time.

void gatherHousehold(Hero appointed, Id office);
// Of an office that the player takes from its holder: whoever has it next waits a season for its men.
void scatterHousehold(Influence faction, Id office);
// Of all his offices, when the player sends him away.
void scatterHouseholds(Hero leaving);
// Whether the men of an office of his have gathered around a former holder.
bool isHouseholdScattered(Hero officer);
