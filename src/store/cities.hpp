#pragma once
#include "store/story.hpp"

// The rows of places, and the regions and events that belong to them.

std::vector<City> getAllCity(const StoryInfo& story, Look group);

// One main city by lot, whoever holds it.
City getRandomMainCity(StoryInfo& story);
// The places of a group that are attached to this city.
std::vector<City> getAllCity2Attached(const StoryInfo& story, Look group, Id city);

// The sub-regions of a region.
std::vector<const Area2Row*> getAllCityArea2Area(const StoryInfo& story, Id area);

// The days that a traveller needs as the crow flies; 0 when either is missing.
double getDays4Citys(City from, City to);

// The engineering work that can be built at this city; null when there is none.
const EngineeringRow* getCityEngineering2City(const StoryInfo& story, Id city);

// What an explorer may meet in this scene of this city now, in table order.
std::vector<const InsideEventRow*> getEventCityInside(const StoryInfo& story, Id city, std::string_view scene);

// Gives a tile of the map another picture.
void changeMap(StoryInfo& story, int tile, std::string picture);
