#pragma once
#include "store/records.hpp"

// The troops and boats that a city can raise. Its boats are city->BoatStyle.

// Common foot first, then its special troop, then those it has learnt; each once.
std::vector<Id> getArmyStyle(City city);
bool isHaveArmyStyle(City city, Id style);

// Teaches it a kind that it lacks. A troop that does not exist is ignored.
void addArmyStyle(City city, Id style);
void addBoatStyle(City city, Id style);
