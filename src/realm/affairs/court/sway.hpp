#pragma once
// What the court of the player's emperor does to the factions.
#include "store/records.hpp"

// Each season its members share out a hundred points of his opinion among the factions that they lean to.
void refreshKingEffect(Hero king);
// Each month in which the rear court is supplied: officers grow fonder, works go faster, and the lords pay.
void refreshKingEffect2(Hero king);
// The money and the food that they will pay the holder of the court.
double getExpectedDues(Influence holder);
double getExpectedFoodDues(Influence holder);
