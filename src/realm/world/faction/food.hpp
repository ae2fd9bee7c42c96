#pragma once
#include "store/records.hpp"

// A faction's granary: what it holds, what is eaten, what food costs.

// The days left in the year, this round's included.
double getLastDays2Year(const StoryInfo& story);
// What its armies and garrisons eat in a day; refreshUseFoodPerDay keeps that in UseFoodPerDay.
double getUseFood(Influence faction);
void refreshUseFoodPerDay(Influence faction);
double getYearsFood(Influence faction);
// What it will need this year beyond what it has.
double getLackingFood(Influence faction);
bool lacksFood(Influence faction);
// What it can store; the rest is lost at the end of the year.
double getInfluenceFoodCapacity(Influence faction);
void refreshLostFood(Influence faction);

// The two warnings of the top bar: the food will not last the year; there is more than can be stored.
struct FoodStatus {
  bool shortage = false, full = false;
};
FoodStatus getFoodStatus(Influence faction);

// Draws anew how much food one unit of money buys, which FoodPrice keeps.
void refreshFoodPrice(Influence faction);

// A computer faction buys food every round, and is granted some every season, but only while it lacks any: the grants
// alone would bring ten times what its armies eat.
void buyFood2AI(Influence faction);
void refreshAddFood2AI(Influence faction);
