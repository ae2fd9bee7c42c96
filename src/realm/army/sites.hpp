#pragma once
#include "store/records.hpp"

// Where a build team may raise a place of a given look.

// How far from every other place and team such a place must be.
double getRoomAround(const StoryInfo& story, Id look);

// Whether the spot will do, by those of the following tests that apply to the look.
bool isFitBuildingSite(Army team, Id look, MapPoint spot);

// True when the land is UNFIT for what the team is to build, or another team stands too near.
bool checkLand2NewBuilding(Army team, MapPoint spot);
// True when the spot is TOO CLOSE to a place or to another team.
bool checkCityDistance2NewBuilding(Army team, Id look, MapPoint spot);
// True when the spot MEETS the conditions of a facility's look.
bool checkCondition2NewBuilding(Army team, Id look, MapPoint spot);
