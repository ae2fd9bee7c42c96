#pragma once
#include "store/records.hpp"

// Events of the realm: processes that are called in their place and do nothing yet.

void doCityEventInfo(StoryInfo& story);
void doArmyBadge(StoryInfo& story);
void refreshNomadThiefArmy(StoryInfo& story);
void refreshAI2AttackPlayer(StoryInfo& story);
void doDivinationEvent(StoryInfo& story);
void doInfluenceSacrifice(StoryInfo& story);
void refreshAttackEvent(StoryInfo& story);
void refreshInfluenceEvent(StoryInfo& story);
