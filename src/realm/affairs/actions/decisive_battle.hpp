#pragma once
#include "store/records.hpp"

// Two factions have staked a city each. Whoever holds both at the end is roused; the other's realm falls into disorder.
struct DecisiveBattle {
  Id influence, target_influence;  // who proposed it, and his opponent
  Id capital, city;                // their stakes
  static void fields(Fields& f);
};
void refreshDecisiveBattle(Action action);
