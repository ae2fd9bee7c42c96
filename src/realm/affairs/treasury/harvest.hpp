#pragma once
#include "base/calendar.hpp"
#include "store/records.hpp"

// What the harvest of that round is likely to bring the faction; 0 when there is none.
double getExpectedHarvest(Influence faction, Date date);
// This round's harvest, with all that it does to the cities; the caller adds it to the faction's food.
double getInfluenceAddFood2Player(Influence faction);

// Brings the harvest in. The player then trades food with the capitals of his districts.
void refreshFood(Influence faction);
void refreshFood2AI(Influence faction);
