#pragma once
#include <memory>

class StoryInfo;

// The eight levels of a new game. A choice is written into its rules at once.
void openGameLevel2(std::shared_ptr<StoryInfo> story);
