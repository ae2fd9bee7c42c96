#pragma once
#include <string>
#include <vector>

#include "store/records.hpp"

// A faction rises by one rank a season, when it has all that the next one asks. More is asked of the player.

struct RankDemand {
  std::string what;
  double has = 0, needs = 0;  // a city's level as the player reads it: the first two have no number
  bool isMet() const { return has >= needs; }
};
// Empty at the highest rank.
std::vector<RankDemand> getRankDemands(Influence faction);
// What the step costs it; the money stays in its capital.
double getPromotionFee(Influence faction);

void updateInfluenceLevel(Influence faction);
// The step itself, with its fee and its ceremony, whatever the faction lacks.
void promote(Influence faction);
