#pragma once
#include <array>
#include <string>

#include "store/records.hpp"

// The rules and counters of one game. Plain values are read and written as they are: story.config->rules.ai_level.

// What a level of 1 to 5 stands for; any other level gives `other`.
double byLevel(double level, const std::array<double, 5>& values, double other);
// The factor 0.4 to 2 that food_level, income_level, speciality_level and spend_level stand for.
double getLevelFactor(double level);
// How likely the computer is to try a concentrated attack, or bandits are to rise.
double getAIChance(const StoryInfo& story);

// Prepares the counters when a game is opened.
void initGameRounds2NewGame(StoryInfo& story, bool isNewGame);
// The round in which this game began, and the rounds played since.
int getStartGameRounds(const StoryInfo& story);
int getGameRounds(const StoryInfo& story);

// Each adds to its counter, which never falls: minutes played, edits of values, edits of looks and names.
void setGameTime(StoryInfo& story, double minutes);
void setModifyData(StoryInfo& story, double size);
void setModifyPreference(StoryInfo& story, double size);

// The great wall's row among the engineering works, and its mark in the game's rules.
constexpr Id greatWallCode = "CC"_id;
// Whether the realm's great wall stands; notes a wall or a road as built.
bool isGreatWall(const StoryInfo& story);
void setGreatWall(StoryInfo& story, Id code);
void setExpressWay(StoryInfo& story, Id road);

// The round in which a state sacrifice was last held, and the rounds since; one never held counts from the game's start.
int getSacrificeRounds(const StoryInfo& story, Id code);
int getSacrificeTime(const StoryInfo& story, Id code);
void setSacrificeRounds(StoryInfo& story, Id code, int round);

// Notes who subdued a harm site, and when.
void setEliminateHarm(StoryInfo& story, Id site, const std::string& heroName, int round);
