#pragma once
#include <memory>

#include "store/story.hpp"

// The shipped scenario, freshly loaded.
std::unique_ptr<StoryInfo> loadScenario();
