#pragma once
#include <string>
#include <vector>

#include "store/records.hpp"

// Of a thousand officers and a hundred cities the player reads in his reports. These are told to him at once.

// The ruler, his family, his counsellor and his ministers.
std::vector<Hero> getInnerCircle(Influence faction);
// A ruler, anybody's, or one of the player's inner circle.
bool isProminent(Hero hero);
// Where the player's ruler stands.
bool isPlayersSeat(City city);
// His own, or beside his border; a lord also when a treaty or a war binds them.
bool isPlayersConcern(City city);
bool isPlayersConcern(Influence faction);
// What befalls another lord or his city stands in the reports. A popup tells it, too, when it concerns the player.
void tellOfNeighbour(City city, const char* title, const std::string& words, int picture);
void tellOfNeighbour(Influence faction, const char* title, const std::string& words, int picture);
// Such news always goes round the whole realm.
void tellOfRaid(City city, const char* title, const std::string& words, int picture);
