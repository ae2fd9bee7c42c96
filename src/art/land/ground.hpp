// The first and the last coat of the map.
#pragma once
#include "art/land/landscape.hpp"
#include "art/land/sheet.hpp"

namespace art {

// Earth, fields, dunes, marshes, lakes and sea: covers the whole sheet.
void paintGround(Sheet&, const Landscape&);
// The same in flat tints, with the mountains as a shade, for a map too small for anything drawn.
void paintPlainGround(Sheet&, const Landscape&);
// Grain and weave of the silk, yellowed in places and darker towards the rim of the map.
void ageSheet(Sheet&);

}  // namespace art
