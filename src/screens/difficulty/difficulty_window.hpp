#pragma once
// The first decision of a new game.
#include <memory>

class StoryInfo;

// Asks for the terms of a game that begins, and applies them when it closes. It does not open for a watcher, nor once
// the terms are set.
void openGameLevel(std::shared_ptr<StoryInfo> story);
