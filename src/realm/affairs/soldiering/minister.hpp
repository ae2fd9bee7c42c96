#pragma once
#include "store/records.hpp"

// What the player's military minister does for his military armies.

// This round's share of the month's care: skills, formations, loyalty, healing, morale.
void refreshInfluenceAssistantEffect(Army army);
// He gets a badge for an army that has none; true when he did.
bool refreshArmyBadge2InfluenceAssistant(Army army);
// The part that he saves of the food that the army is about to eat; the second also says so.
double getFoodSavedByMinister(Army army, double food);
double saveFoodByMinister(Army army, double food);
