#pragma once
#include <optional>

#include "store/information.hpp"

// Whether to jail those who have fled back after the turn's defeats; nothing when none of them is left to answer.
std::optional<news::Confirm> askAboutEscapes(const StoryInfo& story, std::vector<Escape> escapes);
// Whether the player must hear that question at once. Else he finds it in the battle report.
bool isWorthAsking(const StoryInfo& story, const std::vector<Escape>& escapes);
