#pragma once
#include "store/records.hpp"

// Playing without a screen.

// Goes through all that a turn has left for the player as a cautious lord would: he says no to every question, his
// envoys turn back, and his explorers flee from what they meet.
void answerUnattended(StoryInfo& story);
// A whole turn at once, with those answers.
void playUnattended(StoryInfo& story);
