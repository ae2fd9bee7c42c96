#pragma once
#include "store/records.hpp"
#include "store/turn_state.hpp"

// What the after-phase finds out about all cities at once.

// Fills city_produce and market_city of story.turn.nAfterInfo. Before the officers' tasks are cleared.
void takeCityCensus(StoryInfo& story);
// Begins the year's record of every main city, before anything is booked in it.
void openCityRecords(StoryInfo& story);
// The production value that the census found; 0 for a city that does not work, and outside the after-phase.
double getRoundProduceValue(City city);
// The places that count with a city: those attached to it and, for the capital of a sub-region, its lesser places.
std::vector<City> getCountedPlaces(City city);
