#pragma once
#include <memory>

#include "realm/game/difficulty/difficulty.hpp"
#include "store/story.hpp"

// The shipped scenario, freshly loaded.
std::unique_ptr<StoryInfo> loadScenario();
// A new game of it for that faction, ready for its first turn.
std::unique_ptr<StoryInfo> newGame(Id faction, std::uint64_t seed, const Difficulty& difficulty = {});
