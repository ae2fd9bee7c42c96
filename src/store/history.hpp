#pragma once
#include "store/story.hpp"

// What the game records of itself.

// The realm's totals, newest first.
std::vector<const StatisticsRow*> getInformationStatistic(const StoryInfo& story);

// Stores them for the current round, in place of an earlier row of that round.
void addInformationStatistic(StoryInfo& story, StatisticsRow figures);

// The player's yearly figures, the latest year first.
std::vector<const AchievementRow*> getPlayerAchievement(const StoryInfo& story);

// Null for a year without a row.
const AchievementRow* getPlayerAchievementByRound(const StoryInfo& story, int year);

// Stores them for the current year, in place of its earlier row.
void addPlayerAchievement(StoryInfo& story, AchievementRow figures);

// A snapshot of the realm map in the current round. Each names every place, and all go into every save: of those older
// than ten years, only one a year stays.
void addThumbVicissitude(StoryInfo& story, Json content);

// An entry in the chronicle of the player's faction, in the current round.
void addInformationVicissitude(StoryInfo& story, std::string content);
// What it calls the turns of a reign: an entry is known by them when the story ends.
namespace greatTurn {
inline constexpr const char *unity = "一统天下", *throne = "称帝", *heartOfTheRealm = "咸阳", *accession = "继位",
                            *flight = "出走", *submission = "收服", *destruction = "灭";
}

// A place has changed hands in the current round.
void addInfluenceDevelopment(StoryInfo& story, Json content);
