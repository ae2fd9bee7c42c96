#pragma once
#include "store/records.hpp"

// How many men an all-out attack from that city asks for; 0 when the faction cannot raise them.
double getAllArmyCountFromInfluence(Influence faction, City city);
// Takes them: first all reserves of the faction, then its people.
void levyMen(Influence faction, double men);
