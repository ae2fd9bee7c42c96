#pragma once
#include <vector>

#include "store/records.hpp"

// An emperor's court: twelve officials, seven consorts and his mother, kept in king->extra.past_king.
// A seat whose holder has died is free.

// A deposed emperor in one of the player's cities, or the player's ruler when he has made himself emperor.
bool isPastKing2Player(Hero hero);

// Gives the officer the first free seat; false when there is none.
bool addOffical2King(Hero king, Hero hero);
// The officials by rank; the consorts by rank, and then the mother.
std::vector<Hero> getOffical2King(Hero king);
std::vector<Hero> getWife2King(Hero king);
bool isOffical2King(Hero king, Hero hero);
bool isHarem2King(Hero king, Hero hero);

// How far one of the court leans towards a faction; the sums over the officials, and over the women.
double getKingCommont2Influence(Hero member, Hero king, Influence faction);
double getOffical2KingCommont2Influence(Hero king, Influence faction);
double getHarem2KingCommont2Influence(Hero king, Influence faction);

// The goods that the tributes are made of.
enum class Tribute { frontCourt = 1, rearCourt, harem };
std::vector<Id> getResourceSupport2King(Tribute tribute);
