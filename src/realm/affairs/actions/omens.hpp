#pragma once
#include "store/records.hpp"

// What the new year's divination has foretold comes true.

// A sub-region gets a good harvest or a calamity; which one, the style says.
struct RegionalOmen {
  Id area;
  static void fields(Fields& f);
};
void refreshRegionalOmen(Action action);

// Something befalls a faction, unless it is the player's by then.
struct FactionOmen {
  Id influence;
  static void fields(Fields& f);
};
// Its garrisons disband; its officers fall ill; it rises; it annexes its weakest enemy; its governors break away.
void refreshCollapseOmen(Action action);
void refreshSicknessOmen(Action action);
void refreshRiseOmen(Action action);
void refreshAnnexationOmen(Action action);
void refreshSplitOmen(Action action);
// Its envoy offers the player an alliance, its surrender or its service; which one, the style says.
void refreshEnvoyOmen(Action action);
