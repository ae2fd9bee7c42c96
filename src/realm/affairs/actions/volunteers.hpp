#pragma once
#include "store/map_point.hpp"
#include "store/records.hpp"

// A free commoner gathers men for the emperor in his city and leads them against one that foreigners, or nobody, hold.
// In the last sixty days they may set out on any day, and the earlier the keener.
struct Volunteers {
  Id city, from, hero;  // the target, their home, their leader
  Mark armycount;
  Route path;
  Mark rate;  // their grade: 0.8, 1.2, 1.5, 1.8 or 2.4
  Id palace;  // who pays them, and how much
  Mark money;
  static void fields(Fields& f);
};
// When nothing comes of it, the palace has its money back.
void refreshPayRespects2King(Action action);
