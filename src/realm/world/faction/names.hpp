#pragma once
#include <array>
#include <string>
#include <string_view>

#include "store/records.hpp"

// What a faction calls things, and the colours it can fly.

// Which of a list of names, one for each culture, is the faction's.
int getIndex2Culture(Influence faction);
std::string nameIn(Influence faction, const std::string& names);  // the first, where its culture has none
std::string getInfluenceCulture(Influence faction);
// Whether it exists and is of the central culture.
bool isOfHeartland(Influence faction);
// The name of its rank; of an office.
std::string getInfluenceStyleName(Influence faction);
std::string getRankName(Influence faction, Id rank);  // as its people call it
std::string getConfermentName(Influence faction, Id office);
// Words written for a lord of the heartland, as this one hears them: nobody calls a khan "主公" or "陛下".
std::string saidTo(Influence lord, std::string words);
bool isKingOrEmperor(Influence faction);
// 1 for the emperor's rank "S1" to 12 for "S12"; -1 for any other code.
int getInfluenceLevel(Id rank);
// And back, for 1 to 12.
Id getInfluenceLevelID(int level);

extern const std::array<std::string_view, 16> COLOR_FLAG, COLOR_TEXT;
// Whether a character of that colour stands out from its flag; of COLOR_TEXT, some do from any.
bool canBeReadOn(std::string_view flag, std::string_view text);
