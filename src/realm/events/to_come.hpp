#pragma once
#include "store/records.hpp"

// Events of the realm: processes that are called in their place and do nothing yet.

void refreshNomadThiefArmy(StoryInfo& story);
void refreshAI2AttackPlayer(StoryInfo& story);
void refreshAttackEvent(StoryInfo& story);
