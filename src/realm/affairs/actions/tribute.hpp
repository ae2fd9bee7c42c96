#pragma once
#include "store/records.hpp"

// A vassal sends its wares and is given goods in return, every so many days, for as long as it serves.
struct VassalTribute {
  Id influence, target_influence;  // the overlord, the vassal
  Count days;
  static void fields(Fields& f);
};
void refreshInfluenceLeagueAction2ChaoGong(Action action);

// Begins a yearly tribute when the overlord is the player and this vassal owes him none yet.
void startTribute(Influence vassal, Influence overlord);
