#pragma once
#include "store/records.hpp"

// At a season's end: every known, grown officer of the realm is scored and ranked, and the player is shown the chart.
void refreshHeroValueChart(StoryInfo& story);
// As a game begins: what the first season's progress is measured from.
void takeFirstScores(StoryInfo& story);
