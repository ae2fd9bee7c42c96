#pragma once
// What the last turn has brought the player: battles, threats, cities in trouble, reports.
void openInfluenceSituation();
