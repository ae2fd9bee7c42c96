#pragma once
#include "store/records.hpp"

// Lists the attacks that are on their way to the player's cities and armies, in story.news.arrBeAttackedInfo.
void getBeAttackedList(StoryInfo& story);
// A city at war that nobody attacks any longer is calm again.
void calmCities(StoryInfo& story);
