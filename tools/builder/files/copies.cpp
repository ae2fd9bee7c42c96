/*
 * Passes content files on to the step's output with their bytes unchanged and their names below
 * the folder kept.
 */
#include "builder/files/copies.hpp"

namespace builder {

void planLayouts(Step& step) {
  const fs::path folder = step.content("layouts");
  for (const std::string& name : filesBelow(folder)) step.write("layouts/" + name, readBytes(folder / name));
}

void planManifest(Step& step) { step.write("version_files.txt", readBytes(step.content("version_files.txt"))); }

}  // namespace builder
