// Clouds and cranes, only where nobody lives: they hide the rim of the map and its empty quarters.
#pragma once
#include "art/land/landscape.hpp"
#include "art/land/sheet.hpp"

namespace art {

struct CloudBank {
  P middle;
  double length = 0;
  unsigned seed = 0;
};

// From north to south.
std::vector<CloudBank> gatherClouds(const Landscape&);
void paint(Sheet&, const CloudBank&);

}  // namespace art
