#pragma once
#include "screens/tables/table_window.hpp"
// The player's timed processes.
// His officers who are on the road.
void openHeroMoveActions();
// What else he has set going.
void openInfluenceActions();
// Those of his tasks that build something.
TableTab runningWorksTab();
