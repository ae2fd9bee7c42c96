#pragma once
#include "store/records.hpp"

// The building of a road between two cities. It costs nothing while it runs.
struct ExpressWayWork {
  Id influence, way;
  static void fields(Fields& f);
};
void refreshExpressWay(Action action);
