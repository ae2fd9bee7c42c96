#pragma once
#include "store/records.hpp"

// What a new game has from the start is no achievement of the player, and earns him nothing.
void passFirstTiers(StoryInfo& story);
// At a season's end it turns the player's state into progress, unless the game's values were ever edited.
// At a year's end it notes his best years, edited or not.
void refreshAchievement2Player(StoryInfo& story);

// Under these names getAchievement2Name has the amounts of the best years.
namespace bestYear {
inline constexpr const char *food = "top_food_produce", *people = "top_people", *economy = "top_economy";
}
