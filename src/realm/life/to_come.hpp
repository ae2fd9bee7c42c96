#pragma once
#include "store/records.hpp"

// Birth, growth, prison and death: processes that are called in their place and do nothing yet.

void addHeroChild(Hero hero);
void refreshChildrenStatus(Hero hero);
void setFriendly2CityLeader(Hero hero);
void refreshHeroProperty2InfluenceExamination(Hero hero);
void setDeath(Hero hero);
void refreshPrisoner(Hero hero);
void refreshHeroFamily(StoryInfo& story);
void doHeroFamily(StoryInfo& story);
void doLeaderMakeChild(StoryInfo& story);
void doInfluencChildrenEducation(StoryInfo& story);
void refreshPrisoner2PlayerHonor(StoryInfo& story);
