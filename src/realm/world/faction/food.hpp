#pragma once
#include "store/records.hpp"

// A faction's granary: what it holds and what is eaten.

// The days left in the year, this round's included.
double getLastDays2Year(const StoryInfo& story);
// What its armies and garrisons eat in a day; refreshUseFoodPerDay keeps that in UseFoodPerDay.
double getUseFood(Influence faction);
void refreshUseFoodPerDay(Influence faction);
double getYearsFood(Influence faction);
// What it will need this year beyond what it has.
double getLackingFood(Influence faction);
bool lacksFood(Influence faction);
// What it can store.
double getInfluenceFoodCapacity(Influence faction);

// The two warnings of the top bar: the food will not last the year; there is more than can be stored.
struct FoodStatus {
  bool shortage = false, full = false;
};
FoodStatus getFoodStatus(Influence faction);
