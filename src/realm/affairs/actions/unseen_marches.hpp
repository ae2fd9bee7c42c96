#pragma once
#include "store/records.hpp"

// Armies that are on their way without walking the map.

// A caravan in quick mode reaches its target, or else its home; with both lost it is dismissed.
struct QuickCaravan {
  Id army, influence;
  static void fields(Fields& f);
};
void refreshBusinessQuickMode(Action action);

// A retreating army reaches the first of these two that is still its own, or else any city of its faction.
struct ForcedMarch {
  Id army, influence, target_city, city;
  static void fields(Fields& f);
};
void refreshForcedMarch(Action action);
