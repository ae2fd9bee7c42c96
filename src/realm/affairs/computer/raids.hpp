#pragma once
#include "store/records.hpp"

// Armies that spring up before a city's gates, out of nobody's garrison. Each says whether any set out.

// Two to four bands under commoners, the more the better the city is defended.
bool makeThief2City(City city, double defenders);
// One army of volunteers, who may have risen for a faction.
bool makeVolunteer2City(City city, Influence sponsor);
// As many bands as bandits would raise, of a nomad faction and under new officers of it.
bool makeNomadThief2City(City city, double defenders, Influence nomads);

// The people of a badly kept city rise: as bandits or, with an enemy of their lord and of their own kind at the
// border, as volunteers for him.
bool raiseRevolt(City city, double defenders);
