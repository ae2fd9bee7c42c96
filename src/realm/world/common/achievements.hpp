#pragma once
#include <string_view>
#include <vector>

#include "store/records.hpp"

struct StoryAchievementRow;

// The player's progress towards the achievements, kept with the game. It only ever rises.

// A game keeps achievements when it was begun as a new one: that enters every tier, without progress.
void initAchievementSytem(StoryInfo& story);
bool isExist2AchievementSytem(const StoryInfo& story);

// Those that this scenario sets the played faction: the goals of its campaign.
std::vector<const StoryAchievementRow*> getStoryAchievements(const StoryInfo& story);

double getAchievement2Name(const StoryInfo& story, std::string_view tier);
bool isTierReached(const StoryInfo& story, Id tier);
// A game that keeps no achievements drops it.
void setAchievement2Name(StoryInfo& story, std::string_view tier, double value);
// How many percent of a target the measure is, up to 100.
double percentOf(double measure, double target);
// Stores that for the tier's target; the same for all five, "Peace_Day_1" and so on.
void offerAchievement(StoryInfo& story, std::string_view tier, double measure);
void offerAllTiers(StoryInfo& story, std::string_view stem, double measure);

// A faction has given itself up to the player.
void countCapitulation(StoryInfo& story);
