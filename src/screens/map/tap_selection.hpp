#pragma once
// What a tap means in the planning phase.
#include "screens/map/map_scene.hpp"

// Of the items under a tap, those that it may mean: no facility beside a main city when the player has told his
// counsellor so.
std::vector<MapItem> selectable(const StoryInfo& story, std::vector<MapItem> items);

// Calls back with the only item, or with the one that the player picks among several; never when he picks none.
void selectItem(const std::vector<MapItem>& items, std::function<void(const MapItem&)> selected);
