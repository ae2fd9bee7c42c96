#pragma once
#include "store/records.hpp"

// Every month the trading houses gain or lose in the lands of their offices, by their trade and by how they get on with
// the rulers there. Every season those at home in the player's cities pay him tax.
void refreshCityTrading(StoryInfo& story);
// What those at home in a city owe for a season.
double getHousesTax(City home);
