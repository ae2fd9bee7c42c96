#pragma once
#include "store/records.hpp"

// Who holds what of the realm.

// Notes it for this turn, in story.turn.objCity2Influence: the inhabited places of each faction that has any, and those
// of nobody, with their districts.
void refreshCity2Influence(StoryInfo& story);
// Adds a snapshot of all factions and all their places to the history of the realm map.
void addThumbVicissitude(StoryInfo& story);
