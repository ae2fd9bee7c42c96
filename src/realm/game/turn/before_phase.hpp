#pragma once
#include "base/steps.hpp"
#include "store/records.hpp"

// What armies, cities and factions do before the ten days begin.

// Armies in the field rouse the defenders of their target; those in a city hand over captives and follow their standing
// order. All of them eat.
Steps dealArmyAffair(StoryInfo& story);
// Calamities spread, last round's events end, governors develop their cities, garrisons eat.
Steps dealCityDevelopment(StoryInfo& story);
Steps dealInfluenceAffair(StoryInfo& story);

// Draws each faction's food price, which its cities take over.
void refreshCityFoodPrice(StoryInfo& story);
// Counts each faction's daily food and its men, which are not saved.
void refreshInfluenceFoodPerDay(StoryInfo& story);
