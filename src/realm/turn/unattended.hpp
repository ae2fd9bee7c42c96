#pragma once
#include "store/news.hpp"
#include "store/records.hpp"

struct Information;

// Playing without a screen.

// Answers the questions that a turn has left for the player as a cautious lord would: he declines every offer and
// every challenge, his envoys turn back, and his explorers flee from what they meet.
void answerUnattended(StoryInfo& story);
// The same for one of them.
void answerUnattended(StoryInfo& story, const Information& question);
// A whole turn at once, with those answers.
void playUnattended(StoryInfo& story);
