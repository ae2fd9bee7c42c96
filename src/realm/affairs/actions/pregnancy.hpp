#pragma once
#include "store/records.hpp"

// A consort of the player's ruler is with child.
struct Pregnancy {
  Id hero, wife;
  static void fields(Fields& f);
};

// The child is born, and the player is asked for its name.
void refreshWife2Pregnant(Action action);
