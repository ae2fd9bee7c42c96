#pragma once
#include "builder/frame/step.hpp"

namespace builder {

// The tiles, the small map and the realm map with its districts. They are painted again only when the land has changed
// or a place has moved.
void planMapPictures(Step&);

}  // namespace builder
