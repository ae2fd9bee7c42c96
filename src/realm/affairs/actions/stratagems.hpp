#pragma once
#include "store/records.hpp"

// What a city aims at an army in the field, and what takes some days to reach it.

// An encouragement, a plot that throws it into chaos, or a forged order.
struct Stratagem {
  Id army;
  Id influence;    // who acts
  Mark last_days;  // of the army's new status; 0: its officers decide
  Id city, hero;   // where the plot was made, and by whom
  static void fields(Fields& f);
};
// Each needs the army to be on the map: the first an army of the acting faction, the others a foreign one.
void setArmyEncourage(Action action);
void setArmyChaos(Action action);
void setArmyFakeOrder(Action action);

// Men who have left `city` to fill up the units of an army.
struct Reinforcement {
  struct Unit {
    double index = -1;  // the slot, which must still hold this style
    Id style;
    double count = 0;
    static void fields(Fields& f);
  };
  Id army, influence, city;
  std::vector<Unit> rescue;
  static void fields(Fields& f);
};
// Those whom it no longer needs, or who find it lost, return to their city.
void setArmyRescue(Action action);
