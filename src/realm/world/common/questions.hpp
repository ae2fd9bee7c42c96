#pragma once
#include "store/information.hpp"
#include "store/records.hpp"

// How rules ask the player, and show him more than a sentence or a popup.
//   addInformation(story, news::Confirm{"是否赎回？", {}, [id](StoryInfo& story, bool yes) { ... }});

// The map shows it after the turn, or at once in the planning phase.
void addInformation(StoryInfo& story, Information information);
// What comes of an answer: it is shown next, before all that waits.
void addReply(StoryInfo& story, Information information);
