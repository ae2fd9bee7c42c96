#pragma once
#include "store/records.hpp"

// Lists the attacks that are on their way to the player's cities and armies, in story.news.arrBeAttackedInfo.
// A city at war that nobody attacks any longer is calm again.
void getBeAttackedList(StoryInfo& story);
