#pragma once
// The goods in a faction's cities; without a faction, in all.
#include "store/records.hpp"

void openInfluenceResource(Influence faction);
// Which of its cities hold or make a good, and what the good is.
void openSpecialityDetails(Influence faction, Id good);
