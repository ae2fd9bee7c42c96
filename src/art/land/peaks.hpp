// The mountains of the map. They are drawn, not shaded: each a few humps, azurite at the crest, then malachite, then
// ochre, and the foot lost in mist.
#pragma once
#include "art/land/landscape.hpp"
#include "art/land/sheet.hpp"

namespace art {

struct Peak {
  enum Form { ridge, tower, dome };  // towers of limestone in the south-west, domes of loess in the north
  P foot;
  double width = 0, height = 0;
  Form form = ridge;
  double bare = 0, snow = 0;  // 0 to 1
  unsigned seed = 0;
};

// All peaks of the map. None covers a river, a road or a settlement, so valleys and passes explain themselves.
std::vector<Peak> raisePeaks(const Landscape&);
void paint(Sheet&, const Peak&);

}  // namespace art
