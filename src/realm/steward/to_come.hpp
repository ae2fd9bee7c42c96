#pragma once
#include "store/records.hpp"

// Counsellor and ministers: processes that are called in their place and do nothing yet.

void refreshInfluenceCounsellorFunction(Influence faction);
void refreshInfluenceAssistantEffect(Influence faction);
void refreshInfluenceCounsellorFunction2Player(StoryInfo& story);
