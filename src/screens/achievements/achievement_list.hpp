#pragma once

class StoryInfo;

// The goals of the player's campaign and the achievements of every game, with their rewards to claim.
void openAchievementList(StoryInfo& story);
