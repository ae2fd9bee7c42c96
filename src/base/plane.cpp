#include "base/plane.hpp"

namespace {

// Its sign tells on which side of the line through `from` and `to` the point lies.
double side(PlanePoint from, PlanePoint to, PlanePoint point) {
  return std::trunc(from.x * (point.y - to.y) + to.x * (from.y - point.y) + point.x * (to.y - from.y));
}

bool separates(PlanePoint from, PlanePoint to, PlanePoint first, PlanePoint second) {
  const double firstSide = side(from, to, first);
  const double secondSide = side(from, to, second);
  return (firstSide < 0) != (secondSide < 0) || (firstSide == 0 && secondSide == 0);
}

}  // namespace

bool isLineSegmentCross(PlanePoint a1, PlanePoint a2, PlanePoint b1, PlanePoint b2) {
  return separates(a1, a2, b1, b2) && separates(b1, b2, a1, a2);
}

std::optional<PlanePoint> getCrossPoint(PlanePoint a1, PlanePoint a2, PlanePoint b1, PlanePoint b2) {
  const double slant = (a2.x - a1.x) * (b2.y - b1.y) - (a2.y - a1.y) * (b2.x - b1.x);
  if (slant == 0 || !isLineSegmentCross(a1, a2, b1, b2)) return {};
  const double along = ((b1.x - a1.x) * (b2.y - b1.y) - (b1.y - a1.y) * (b2.x - b1.x)) / slant;
  return PlanePoint{a1.x + along * (a2.x - a1.x), a1.y + along * (a2.y - a1.y)};
}
