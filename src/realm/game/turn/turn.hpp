#pragma once
#include "base/steps.hpp"
#include "store/records.hpp"

// Puts a loaded scenario or save in order for play. The played faction is story.config->InfluenceID.
void prepareGame(StoryInfo& story, bool isNewGame);

// For whoever begins to play a faction: nobody judges him by a plan that he has not seen, and his vassals bring gifts.
void takeUpRule(Influence player);

// Which of the three autosaves the round about to be played belongs in: 0 to 2.
int autosaveSlot(const StoryInfo& story);

// One turn, from the end of the planning phase (and the autosave) to the next one.
// Its text is that of the progress overlay, and empty during the famous skill and the running days. It yields `look`
//   when story.news.famousSkill is set: the popup to show before the days begin;
//   when a day begins, and when its armies have acted: story.turn.nActionDays, story.news.events, arrRunningInfo;
//   when the calendar has advanced: story.turn.isRefreshMap tells whether the land has changed.
// Afterwards story.news holds what the player is to learn.
Steps playTurn(StoryInfo& story);
