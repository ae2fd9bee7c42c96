#pragma once
#include "store/records.hpp"

// Where a build team may raise a place of a given look.

// How far from every other place and team such a place must be.
double getRoomAround(const StoryInfo& story, Id look);

// Whether the spot will do: the right ground, and far enough from places and other teams.
bool isFitBuildingSite(Army team, Id look, MapPoint spot);
