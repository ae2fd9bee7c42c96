#pragma once
#include "store/records.hpp"

// A main city and its outposts defend as one.

// Every round: outposts follow their city's owner and walls. The computer draws in what its outposts hold beyond a watch.
void refreshCityDefense(City city);
// Those that have outposts.
std::vector<City> getFortifiedCities(const StoryInfo& story);
// Every day: shares the outposts' men out among them, and tops them up to the player's minimums from the city.
void refreshCityDefensePerDay(City city);
