// What runs across the map: rivers and roads.
#pragma once
#include "art/land/landscape.hpp"
#include "art/land/sheet.hpp"

namespace art {

// Rivers with their rapids, and the roads and footpaths that cross them.
void paintCourses(Sheet&, const Landscape&);
// Only the rivers that matter, as lines that stay visible however small the map.
void paintPlainRivers(Sheet&, const Landscape&);

}  // namespace art
