#pragma once

class StoryInfo;

// When a game is opened: the famous places of each sub-region go to whoever holds its capital.
void refreshArea(StoryInfo& story);
