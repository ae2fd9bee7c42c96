#pragma once
#include <cmath>

// Geometry of the map's plane.

inline double getLineDistance(double dx, double dy) { return std::sqrt(dx * dx + dy * dy); }

// Whether two points are at most `radius` apart.
inline bool isHit(double x1, double y1, double x2, double y2, double radius) {
  return getLineDistance(x1 - x2, y1 - y2) <= radius;
}
