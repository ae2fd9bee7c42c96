#pragma once
#include <string_view>

#include "store/news.hpp"
#include "store/records.hpp"

// The turn's accounts. They take whatever they are given: the writer knows whether a figure is the player's.

// Adds to a category; the fraction is dropped.
void addUseMoney(StoryInfo& story, std::string_view key, double amount);
void addUseFood(StoryInfo& story, std::string_view key, double amount);
// Adds to one sum within a category, fraction and all.
void addUseInfo(StoryInfo& story, std::string_view key, std::string_view subKey, double value);
// Appends to the list of a category.
void addUseInfo2(StoryInfo& story, std::string_view key, LedgerEntry entry);
// The same four for a faction that may be anybody's: only the player's figures are booked.
void addUseMoney(Influence faction, std::string_view key, double amount);
void addUseFood(Influence faction, std::string_view key, double amount);
void addUseInfo(Influence faction, std::string_view key, std::string_view subKey, double value);
void addUseInfo2(Influence faction, std::string_view key, LedgerEntry entry);
// Empties the sums of money and food, for the player has changed his faction.
void clearMoneyAndFood(StoryInfo& story);
