#pragma once
#include <functional>

#include "store/ledger.hpp"
#include "store/records.hpp"
#include "store/turn_state.hpp"

// How long a faction's food will last: the one forecast that the counsellor, the question at a turn's end and all windows
// share. It goes ahead round by round as the turn does, by the figures of today: war, luck and trade are not in it.

struct FoodForecast {
  static constexpr int farthest = 720;  // the days that it looks ahead: to the next harvest, and a year beyond
  static constexpr int warning = 180;   // two seasons: time enough to do something about it
  int days = farthest;                  // until soldiers go hungry; `farthest` when none do
  double lacking = 0;                   // so much must come in besides, so that none do for a year
  LedgerLines year;                     // what a year brings and costs

  bool isFamine() const { return days < farthest; }
  bool isFamineNear() const { return days <= warning; }
};
// As it is, or as if so much less were eaten a day.
FoodForecast forecastFood(Influence faction, double sparedADay = 0);
// The same days, as far as `most`: for who asks about several fights at once, and looks no farther ahead than each lasts.
// Other lords buy what they lack.
using DaysFed = std::function<int(int most)>;
DaysFed countDaysFed(Influence faction);

// The soldiers whom the coming turn will find nothing for.
Unfed getUnfed(Influence faction);
