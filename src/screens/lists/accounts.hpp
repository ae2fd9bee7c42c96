#pragma once
// The player's money and food: what the last turn brought, and what is to be expected.
class StoryInfo;

void openInfluenceMoney(const StoryInfo& story);
void openInfluenceFood(const StoryInfo& story);
