#pragma once
// Picking a target or a route on the map: the windows step aside and the land is dimmed, until a choice or the back key.
#include <functional>

#include "realm/affairs/map/route_order.hpp"

namespace stage {
class Node;
}

enum class PathTarget { city = 1, army, route, point };

struct PathRequest {
  MapPoint start;                 // of every route that is drawn
  std::vector<PathTarget> kinds;  // what may be picked; none: all but a point
  double range = 0;               // of the ring around a route's end
  // Called while the windows are still hidden; without a choice after a tap on nothing that may be picked. The window
  // that asked may be closed by then.
  std::function<void(const std::optional<PathChoice>&)> chosen;
  // Gets the end of each route that is drawn, to put something on it; its units are map points.
  std::function<void(stage::Node& end)> check;
  std::vector<PathChoice> lit;  // ringed, as those who can be picked with success
};
// Does nothing while no game is open.
void initMoveContainer(PathRequest request);
