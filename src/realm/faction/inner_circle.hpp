#pragma once
#include <vector>

#include "store/records.hpp"

// Of a thousand officers and a hundred cities the player reads in his reports. These are told to him at once.

// The ruler, his family, his counsellor and his ministers.
std::vector<Hero> getInnerCircle(Influence faction);
// A ruler, anybody's, or one of the player's inner circle.
bool isProminent(Hero hero);
// Where the player's ruler stands.
bool isPlayersSeat(City city);
// It lies beside one of the player's; the faction has such a city.
bool isPlayersNeighbour(City city);
bool isPlayersNeighbour(Influence faction);
