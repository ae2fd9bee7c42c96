// Assets that need no making.
#pragma once
#include "builder/frame/step.hpp"

namespace builder {

// content/layouts becomes layouts/, file for file.
void planLayouts(Step&);
// The game ships whole, so its manifest names no package.
void planManifest(Step&);

}  // namespace builder
