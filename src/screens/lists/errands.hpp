#pragma once
// The player's timed processes.
/// His officers who are on the road.
void openHeroMoveActions();
/// What else he has set going.
void openInfluenceActions();
