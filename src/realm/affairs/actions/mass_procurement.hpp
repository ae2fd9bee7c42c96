#pragma once
#include "store/records.hpp"

// Foreign merchants stay in a city, and every ten days buy a part of its stock above the list price.
struct MassProcurement {
  Id city, influence, target_influence;  // target_influence: where they come from
  static void fields(Fields& f);
};
void refreshMassProcurement(Action action);
