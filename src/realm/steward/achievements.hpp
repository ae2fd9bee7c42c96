#pragma once
#include <string_view>

#include "store/records.hpp"

// The player's progress towards the achievements, kept with the game. It only ever rises.

// A game keeps achievements when it was begun as a new one: that enters every tier, without progress.
void initAchievementSytem(StoryInfo& story);
bool isExist2AchievementSytem(const StoryInfo& story);

// The target of a tier such as "Wall_2": 1 when it is not an amount, 0 when there is no such tier.
double getGlobalAchievement2Name(const StoryInfo& story, std::string_view tier);
double getAchievement2Name(const StoryInfo& story, std::string_view tier);
void setAchievement2Name(StoryInfo& story, std::string_view tier, double value);
// Stores how many percent of the tier's target the measure is.
void offerAchievement(StoryInfo& story, std::string_view tier, double measure);
