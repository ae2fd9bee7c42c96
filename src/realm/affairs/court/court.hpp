#pragma once
#include <array>
#include <vector>

#include "store/records.hpp"

// An emperor's court: twelve officials, seven consorts and his mother, kept in king->extra.past_king.
// A seat whose holder has died is free.

// A deposed emperor in one of the player's cities, or the player's ruler when he has made himself emperor.
bool isPastKing2Player(Hero hero);

// The player's city in which that emperor holds court, and its palace; none for anybody else. Who is emperor himself
// and holds a deposed one besides keeps one court, his own.
City getPlayersCourtCity(Hero king);
City getPlayersPalace(Hero king);

// What the seats are called.
inline constexpr std::array<std::string_view, 12> courtPosts{"太傅", "太常",   "大鸿胪", "光禄勋", "卫尉",   "大司农",
                                                             "少府", "太医令", "黄门令", "考工令", "掖庭令", "尚书令"};
inline constexpr std::array<std::string_view, 7> haremRanks{"皇后", "昭仪", "婕妤", "娙娥", "容华", "美人", "八子"};

// Gives the officer the first free seat; false when there is none.
bool addOffical2King(Hero king, Hero hero);
// He leaves the world for the palace: no faction, no post, and hidden.
void enterCourt(Hero hero, Hero king);
// His officials serve on under the next emperor, his women are free; after the last one all are.
void passCourtOn(Hero former, Hero successor);
// The officials by rank; the consorts by rank, and then the mother.
std::vector<Hero> getOffical2King(Hero king);
std::vector<Hero> getWife2King(Hero king);
bool isOffical2King(Hero king, Hero hero);
bool isHarem2King(Hero king, Hero hero);

// How far one of the court leans towards a faction.
double getKingCommont2Influence(Hero member, Hero king, Influence faction);

// The goods that the tributes are made of.
enum class Tribute { frontCourt = 1, rearCourt, harem };
std::vector<Id> getResourceSupport2King(Tribute tribute);
