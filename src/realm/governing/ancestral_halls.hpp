#pragma once
#include "store/records.hpp"

// The halls that great families build beside a city.

std::vector<City> getAncestralHalls(City city);
// Those of one family.
std::vector<City> getAncestralHall2Family(City city, const std::string& familyName);
