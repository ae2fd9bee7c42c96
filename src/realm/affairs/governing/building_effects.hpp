#pragma once
#include "store/records.hpp"

// Every round: a building gives its city what its look promises: healing and recruits, each month money and practice
// for the officers of the armies there, each season land, reserves and prosperity.
void refreshAttachedEffect(City building);
// What a building lets those officers practise: "步兵".
std::vector<std::string> getPractisedAptitudes(const StoryInfo& story, Id look);
