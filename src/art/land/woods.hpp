// The trees and the grass of the map.
#pragma once
#include "art/land/landscape.hpp"
#include "art/land/sheet.hpp"

namespace art {

struct Plant {
  P foot;
  double height = 0;
  const char* kind = nullptr;  // of tree; none: a tuft of grass
  Colour leaf;
  unsigned seed = 0;
};

// Groves where it rains and grass on the steppe: pines in the north, willows by the rivers, bamboo and palms in the south.
std::vector<Plant> growPlants(const Landscape&);
void paint(Sheet&, const Plant&);

}  // namespace art
