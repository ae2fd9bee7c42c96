#pragma once
#include <cmath>
#include <optional>

// Geometry of the map's plane.

struct PlanePoint {
  double x = 0, y = 0;
  bool operator==(const PlanePoint&) const = default;
};

inline double getLineDistance(double dx, double dy) { return std::sqrt(dx * dx + dy * dy); }

// Whether two points are at most `radius` apart.
inline bool isHit(double x1, double y1, double x2, double y2, double radius) {
  return getLineDistance(x1 - x2, y1 - y2) <= radius;
}

// Whether the segment a1-a2 crosses b1-b2. Segments on one line count as crossing.
bool isLineSegmentCross(PlanePoint a1, PlanePoint a2, PlanePoint b1, PlanePoint b2);

// Where they cross; nothing when they do not, or lie on one line.
std::optional<PlanePoint> getCrossPoint(PlanePoint a1, PlanePoint a2, PlanePoint b1, PlanePoint b2);
