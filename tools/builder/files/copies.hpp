// Assets that need no making.
#pragma once
#include "builder/frame/step.hpp"

namespace builder {

// content/layouts becomes layouts/, file for file.
void planLayouts(Step&);
// The data packages: content/version_files.txt as it is.
void planManifest(Step&);

}  // namespace builder
