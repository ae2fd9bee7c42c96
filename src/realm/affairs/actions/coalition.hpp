#pragma once
#include "store/records.hpp"

// A faction leads others in a campaign against one.
struct Coalition {
  Id influence, target_influence;
  std::vector<Id> league_influence;
  static void fields(Fields& f);
};

// Who holds no more places than this is beaten, and nobody needs a coalition against him.
inline constexpr std::size_t citiesOfTheBeaten = 2;

// The campaign is over. A target that is beaten submits. When it is gone, members of lower rank do.
void refreshLeagueFightResult(Action action);
// The rank that its leader has left if the target holds out. None: the four highest are never lost, nor is the lowest.
Id getRankAfterStalemate(Influence leader);
