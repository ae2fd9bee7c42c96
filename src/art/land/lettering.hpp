// What is written on the map: the names of rivers, ranges, seas and deserts, and the title of the scroll.
#pragma once
#include "art/land/landscape.hpp"
#include "art/land/sheet.hpp"

namespace art {

struct Letter {
  std::string character;
  P middle;
  double size = 0;
  Colour ink, halo;
};

// Characters stand upright along what they name, and keep out of the way of the settlements.
std::vector<Letter> placeNames(const Landscape&);
void paint(Sheet&, const Letter&);
void paintTitle(Sheet&);

}  // namespace art
