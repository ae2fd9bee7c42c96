#pragma once
#include "store/records.hpp"

// Seats of rulers first, then capitals of commanderies, then the others, each by their people.
std::vector<City> byImportance(std::vector<City> cities);
// The first of a faction's: the city by which a window speaks of a lord. It is always the same, while getSeatOrAnyCity
// draws lots, and what is only shown may not change what the game will draw.
City getFirstCity(Influence faction);
