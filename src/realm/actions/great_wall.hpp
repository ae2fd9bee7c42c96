#pragma once
#include "store/records.hpp"

// The wall's row among the engineering works, and its mark in the game's rules.
constexpr Id greatWallCode = "CC"_id;

// The building of the great wall. Every ten days this instalment falls due; one that is not paid costs ten days.
struct GreatWallWork {
  Id influence;
  Amount money, food;
  Stock speciality;
  static void fields(Fields& f);
};
void refreshGreatWall(Action action);
