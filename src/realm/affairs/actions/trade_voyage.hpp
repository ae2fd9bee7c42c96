#pragma once
#include "store/map_point.hpp"
#include "store/records.hpp"

// One sailing of a ship line. Its days are the points of the route that are left, and fall with the fleet's speed.
struct TradeVoyage {
  Id city, line, influence, hero;  // the home port, the route, and for the windows the captain
  std::vector<MapPoint> path;      // the fleet lies at the first
  static void fields(Fields& f);
};
void refreshTradeLine(Action action);
