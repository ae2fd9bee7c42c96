#pragma once
// Pictures that are in no file.
#include <cairo.h>

#include <functional>
#include <string>

#include "stage/geometry.hpp"

namespace stage {

// What has a name below `folder` is painted when it is wanted, from the rest of its name, for a box of that size. Several
// threads may ask at once, and the picture is theirs. Say so before the first frame.
using PaintPicture = std::function<cairo_surface_t*(const std::string& name, Size room)>;
void paintFolder(const std::string& folder, PaintPicture paint);

}  // namespace stage
