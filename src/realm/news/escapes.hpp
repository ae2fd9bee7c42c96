#pragma once
#include <optional>

#include "store/information.hpp"

// Whether to jail those who have fled back after a defeat; nothing when none of them is left to answer for it.
std::optional<news::Confirm> askAboutEscape(const StoryInfo& story, const Escape& escape);
