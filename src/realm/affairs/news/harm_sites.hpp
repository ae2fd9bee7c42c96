#pragma once
#include "realm/world/officer/duellist.hpp"
#include "store/information.hpp"

// What comes of it when explorers are attacked at a harm site.

// They flee, and the team is no more.
void fleeHarmSite(StoryInfo& story, const news::HarmSite& met);

// Or their leader fights the foe, who is an officer of the store from here until the fight is settled.
struct HarmFight {
  Hero foe;
  double morale = 100;
  int scene = 1;
};
HarmFight beginHarmFight(StoryInfo& story, const news::HarmSite& met);
void settleHarmFight(StoryInfo& story, const news::HarmSite& met, Hero foe, DuelOutcome outcome);
