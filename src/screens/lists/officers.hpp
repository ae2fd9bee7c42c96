#pragma once
// A faction's people; without a faction, the realm's.
#include <functional>
#include <string>
#include <vector>

#include "store/records.hpp"

void openInfluenceHero(Influence faction);
// The people in one place.
void openCityHero(City city);
// A few of the player's own officials, to see and to reward.
void openRoster(std::string title, std::vector<Hero> officials, std::function<void()> closed);
