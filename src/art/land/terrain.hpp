// The geography as fields: what the move grid and the painting both stand on.
#pragma once
#include "art/land/geography.hpp"

namespace art {

constexpr int kShoreStep = 4;    // of the fields that a shore is drawn from
constexpr int kSmoothStep = 16;  // of those that change slowly

struct Terrain {
  explicit Terrain(const Geography&);

  Field land, lakes;  // how much is covered, 0 to 1
  Field height;       // in metres
  Field roughness;    // metres between the highest and the lowest point within some 25 km
  Field ridges;       // the nearness to a range, 0 to its height
};

// How much of each sample's square lies in one of the shapes.
Field coveredBy(const std::vector<Path>& shapes, int step);
// 0 in the desert, 1 in the rain forest.
Field wetnessOf(const Geography&);

}  // namespace art
