#pragma once
#include "toolkit/global/played_game.hpp"
#include "toolkit/tables/table_window.hpp"

// The player's timed processes.
// His officers who are on the road.
void openHeroMoveActions(const StoryInfo& story);
// What else he has set going.
void openInfluenceActions(PlayedGame game);
// Those of his tasks that build something.
TableTab runningWorksTab(const StoryInfo& story);
