#pragma once
#include "store/records.hpp"

// Counsellor, ministers and achievements: processes that are called in their place and do nothing yet.

void refreshInfluenceCounsellorFunction(Influence faction);
void refreshInfluenceAssistantEffect(Influence faction);
void refreshInfluenceCounsellorFunction2Player(StoryInfo& story);
void refreshAchievement2Player(StoryInfo& story);
