#pragma once

class StoryInfo;

// The menu of a running game: saving, loading, settings, leaving.
void openGameFunction(StoryInfo& story);
