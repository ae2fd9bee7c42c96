#pragma once
#include "store/records.hpp"

// A city's one great work. Its days count only while the round's cost is paid.
struct EngineeringWork {
  Id city, influence;
  Flag running;
  static void fields(Fields& f);
};
void refreshCityEngineering(Action action);
