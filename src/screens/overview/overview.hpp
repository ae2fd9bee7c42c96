#pragma once
class StoryInfo;

// The political map of the whole realm, with its factions and their figures.
void openInfluenceMap(const StoryInfo& story);
