#pragma once
#include "store/records.hpp"

struct TechnologyRow;

// What a city has learnt, city->TechnologyID, and what it may learn next.

// Whose technologies it can take up: its own culture's, else its faction's, else the heartland's. None without either.
Id getTechnologyCulture(City city);
// All of that culture, in table order, and those of others that it holds.
std::vector<const TechnologyRow*> getTechnologies(City city);
// Those that must come before it and that the city lacks.
std::vector<Id> getMissingTechnologies(City city, Id technology);
// Whether it is of the city's culture and lacks none of them. Goods are another matter: requirements.hpp.
bool isTechnologyReady(City city, Id technology);

// What it adds to the values of culture with a bonus of so many per cent, the greatest gain first.
struct CultureGain {
  CityValue value;
  double gain;
};
std::vector<CultureGain> getCultureGains(const TechnologyRow& technology, double bonus = 0);

// The city learns it, with its gains, grants and effects; it pays nothing. Gives the sum of the gains: 0, and no change,
// for one that it holds or that does not exist.
double addTechnology(City city, Id technology, double bonus = 0);
