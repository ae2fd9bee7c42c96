#pragma once
#include <optional>

#include "store/news.hpp"
#include "store/records.hpp"

// Once a turn one officer in the whole realm may use a famous skill: the first, in a random order, who is able to.
// Returns the popup that tells of it.
std::optional<news::Event> refreshHeroFamousSkill(StoryInfo& story);
