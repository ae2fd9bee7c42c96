#pragma once
#include "store/records.hpp"

// The player's figures, one row a year.

// Writes his faction's present figures into this year's row; the running totals stay.
void addPlayerAchievement(StoryInfo& story);

// Adds to one of this year's running totals, when the faction is the player's.
enum class YearlyTotal { food, recruit, business };
void addPlayerAchievementByIndex(Influence faction, YearlyTotal total, double amount);
