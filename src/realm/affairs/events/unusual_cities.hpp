#pragma once
#include "store/records.hpp"

// Lists the player's cities in which something is going on or grain runs short: story.news.arrUnusualCity.
void doCityEventInfo(StoryInfo& story);
