#pragma once
#include "base/calendar.hpp"
#include "store/records.hpp"

// The factors of a farmland system: the farmers' zeal, the growth of the people, the households left after a harvest.
struct FarmlandValue {
  double initiative, grow, merger;
};
constexpr FarmlandValue getFarmlandValue(Id /*system*/) { return {0.75, 0.6, 0.99}; }

// Whether a region with that many harvests a year brings one in this month (0 to 11).
bool isHarvestMonth(int ripeness, int month);
// Whether any region does in this round.
bool isHarvestRound(Date date);

// What the cities yield in a year before tax.
double getInfluenceFoodWithoutTax(Influence faction);

// This round's harvest, with all that it does to the cities; the caller adds it to the faction's food.
double getInfluenceAddFood(Influence faction);
double getInfluenceAddFood2Player(Influence faction);

// Brings the harvest in. The player then trades food with the capitals of his districts.
void refreshFood(Influence faction);
void refreshFood2AI(Influence faction);
