#pragma once
#include "store/records.hpp"

// The palace, the emperor and his court move from one city of the faction to another.
struct CapitalRelocation {
  Id city, from, influence;
  static void fields(Fields& f);
};
void refreshRelocationCapital(Action action);
