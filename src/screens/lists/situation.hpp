#pragma once
// What the last turn has brought the player: battles, threats, cities in trouble, reports.
class StoryInfo;

void openInfluenceSituation(const StoryInfo& story);
