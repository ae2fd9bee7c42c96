#pragma once
#include <vector>

#include "store/records.hpp"

// An officer works on the governors and commanders who are close to him. Every ten days they drift from their ruler. The
// estranged governors rise, each for himself, and there are rumours of the others: the sharper the ruler's counsellor, the
// more they tell. Where the player's makes out nothing, nobody rises.
struct Sedition {
  Id influence, hero;
  std::vector<Id> named = {};  // whom the player's counsellor has found out
  static void fields(Fields& f);
};
void refreshHeroMuting(Action action);

// What plots are like for a lord: the one place where the player's differ.
struct PlotRules {
  double chance = 0.4;          // of one in a season, were the whole realm his, and as much again for each grievance
  bool sparesTheBlind = false;  // nobody dares to rise while his counsellor makes out nothing
};
PlotRules getPlotRules(Influence faction);

// Those who are known to be in a plot against that lord, its instigator first, while they still serve him and lean to it.
struct Plotter {
  Hero hero;
  bool isInstigator = false;
};
std::vector<Plotter> getKnownPlotters(Influence faction);
