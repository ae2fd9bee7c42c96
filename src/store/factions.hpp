#pragma once
#include "store/story.hpp"

// The rows of factions and of the relations between them.

// The factions in play.
std::vector<Influence> getAllInfluence2Show(const StoryInfo& story);

// Stores a row, in place of one with the same ID. Without an ID it gets "C" and a number that no faction ever had.
Influence addInfluence(StoryInfo& story, InfluenceRow row);

// Two factions that have had no dealings yet.
constexpr double neutralFriendly = 49;

// The relation of two factions in either order; none when they have no row yet.
League findLeague(const StoryInfo& story, Id first, Id second);

// The same for reading: without a row, a neutral one that names nobody.
const LeagueRow& readLeague(const StoryInfo& story, Id first, Id second);

// The same for writing: a missing row is made. None when an ID is empty or both are the same.
League getInfluenceLeague(StoryInfo& story, Id first, Id second);

void setInfluenceLeague(League league, int isLeague, int beginRound, int rounds, double friendlyChange);
void setInfluenceLeagueFriendly(League league, double change);

// Removes every relation of a faction.
void clearInfluenceLeague(StoryInfo& story, Id faction);
