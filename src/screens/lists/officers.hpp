#pragma once
// The people of a realm.
#include <functional>
#include <string>
#include <vector>

#include "toolkit/global/played_game.hpp"
#include "toolkit/tables/realm.hpp"

void openInfluenceHero(Realm realm);
// The people in one place.
void openCityHero(City city);
// A few of the player's own officials, to see and to reward.
void openRoster(std::string title, std::vector<Hero> officials, PlayedGame game, std::function<void()> closed);
