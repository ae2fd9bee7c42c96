// Numbers that vary over the map, such as the height of the land or the distance to the sea.
#pragma once
#include <algorithm>
#include <functional>
#include <vector>

#include "art/brush/path.hpp"

namespace art {

class Brush;

constexpr int kMapWidth = 20480, kMapHeight = 15360;  // in map points

// 0 at `from`, 1 at `to`, and a soft step between them. `to` may be the smaller.
inline double ramp(double from, double to, double value) {
  const double share = std::clamp((value - from) / (to - from), 0., 1.);
  return share * share * (3 - 2 * share);
}

// A raster whose samples stand in the middle of squares `step` wide.
class Field {
 public:
  Field() = default;
  Field(int columns, int rows, double step) : columns(columns), rows(rows), step(step), values(columns * rows) {}
  // Over the whole map.
  explicit Field(int step) : Field(kMapWidth / step, kMapHeight / step, step) {}

  float& operator()(int x, int y) { return values[y * columns + x]; }
  float operator()(int x, int y) const { return values[y * columns + x]; }
  P pointOf(int x, int y) const { return {(x + .5) * step, (y + .5) * step}; }

  // Blended between the samples; beyond the rim as at the rim.
  double at(P point) const {
    const double x = std::clamp(point.x / step - .5, 0., columns - 1.001);
    const double y = std::clamp(point.y / step - .5, 0., rows - 1.001);
    const double right = x - int(x), down = y - int(y);
    const float* upper = &values[int(y) * columns + int(x)];
    const float* lower = upper + columns;
    return (upper[0] + (upper[1] - upper[0]) * right) * (1 - down) + (lower[0] + (lower[1] - lower[0]) * right) * down;
  }

  int columns = 0, rows = 0;
  double step = 1;
  std::vector<float> values;
};

// A function of the map point, worked out once for every sample.
template <class ValueAt> Field sampled(int step, ValueAt valueAt) {
  Field field(step);
  for (int y = 0; y < field.rows; y++)
    for (int x = 0; x < field.columns; x++) field(x, y) = float(valueAt(field.pointOf(x, y)));
  return field;
}

// How much of each sample's square is covered, 0 to 1, by what is drawn in map points.
Field covered(int step, const std::function<void(Brush&)>& draw);
// Smoothed by a bell `spread` points wide.
Field blurred(Field, double spread);
// The distance to the nearest sample that is more than half covered.
Field distanceTo(const Field& cover);
// The distance to the edge of what is covered: above 0 inside, below 0 outside.
Field depthWithin(const Field& cover);

// Smooth noise, 0 to 1, in patches of about that size, with finer octaves on top.
double patches(P point, P size, int octaves, unsigned seed);

}  // namespace art
