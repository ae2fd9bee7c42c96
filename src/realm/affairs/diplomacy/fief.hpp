#pragma once
#include <string>
#include <vector>

#include "store/records.hpp"

// "" when the faction is great and famous enough to make one of its officers a lord.
std::string whyNoFief(Influence faction);
// The officer founds a vassal state on these cities, with their officials; the master's house moves out first. The money
// and the food are not taken from the master here.
Influence addAttachInfluence(Influence master, Hero lord, const std::vector<City>& cities, double money, double food);
