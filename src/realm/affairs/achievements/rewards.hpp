#pragma once
#include <string>
#include <vector>

#include "store/records.hpp"

// A reward is an object of up to four lists. `hero`, `city` and `influence` hold rules, each a `condition` that selects
// records and an `effect` on them (their keys: reward_*.cpp); `new_city` holds places to be founded.

// Grants it, and remembers nothing.
void getAchievementReward(StoryInfo& story, const Json& reward);
// A line for each rule: "治下诸城：农耕+2、民忠+40".
std::vector<std::string> describeReward(const StoryInfo& story, const Json& reward);

// Whether the reward of that tier has been claimed.
bool isAchievementReward2Name(const StoryInfo& story, Id tier);
// Whether the game began with it: then it rewards nobody.
bool wasMetAtStart(const StoryInfo& story, Id tier);
// The tiers that are reached and not claimed, those of the campaign first.
std::vector<Id> getClaimableTiers(const StoryInfo& story);
// Grants the reward of such a tier, once. False for any other.
bool claimReward(StoryInfo& story, Id tier);
