#include "support/scenario.hpp"

#include <stdexcept>

#include "base/platform.hpp"
#include "store/file.hpp"

std::unique_ptr<StoryInfo> loadScenario() {
  Loaded loaded = loadStory(applicationFolder() / "asset/data/Qv03.sqlite");
  if (!loaded.story) throw std::runtime_error(loaded.detail);
  return std::move(loaded.story);
}
