#pragma once
#include <functional>
#include <vector>

#include "store/records.hpp"

// The fog of war: the tiles that the player has not seen yet. They are saved with the game and only ever become fewer.

// Hides every tile of a new game whose scenario asks for fog.
void initMask(StoryInfo& story);

// For each tile, row after row, whether it is hidden; empty when none is.
std::vector<bool> getMaskArea(const StoryInfo& story);
// Whether the tile under a map point is hidden.
bool isMasked(const StoryInfo& story, MapPoint point);
// The same for many points: the list of hidden tiles is read only once, as it is now.
std::function<bool(MapPoint)> maskOf(const StoryInfo& story);

// Reveals the two by two tiles around a place; one that is not on the map reveals nothing.
void clearMaskByCityItem(City city);
// The same around an army in the field. One that so finds open water teaches its home city seafaring.
void clearMaskByArmyItem(Army army);
// The same around all places and armies of a faction.
void clearMaskByInfluence(Influence faction);
void clearAllMask(StoryInfo& story);
