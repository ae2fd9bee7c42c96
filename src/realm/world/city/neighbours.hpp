#pragma once
#include "store/records.hpp"

// The network of neighbouring cities. It is directed: a city need not list everyone who lists it.

// Its neighbours in the order of its list: all; those of another owner; the main cities of its own.
std::vector<City> getNearCity(City city);
std::vector<City> getNearCity2(City city);
std::vector<City> getOwnNearMainCity(City city);
bool isNearCity(City city, Id other);

// Makes the main cities around a new main city or facility its neighbours, and it theirs.
void findNeighbours(City city);
// Makes a new place known to the neighbours that it lists.
void setNewCityToNearCity(City city);
