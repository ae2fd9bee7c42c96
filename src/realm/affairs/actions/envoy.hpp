#pragma once
#include "store/records.hpp"

// The player's envoy is on his way to another faction, and has no position. On his arrival the player takes over.
struct EnvoyJourney {
  Id hero, influence, target_influence;
  Id city;  // where he set out
  static void fields(Fields& f);
};
void refreshServeMission(Action action);
