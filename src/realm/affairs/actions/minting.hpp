#pragma once
#include "store/records.hpp"

// A city strikes coins for its faction, so many a day.
struct Minting {
  Id influence, city;
  Amount money;
  static void fields(Fields& f);
};
void refreshMakeCoin(Action action);
