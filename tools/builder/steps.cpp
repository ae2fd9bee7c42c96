#include "builder/steps.hpp"

#include "builder/files/copies.hpp"
#include "builder/files/fonts.hpp"

namespace builder {

std::span<const StepEntry> allSteps() {
  static const StepEntry steps[] = {
      {"layouts", "the layouts of the windows", planLayouts},
      {"fonts", "the typefaces with their licences", planFonts},
      {"manifest", "the list of packages to download, which is empty", planManifest},
  };
  return steps;
}

}  // namespace builder
