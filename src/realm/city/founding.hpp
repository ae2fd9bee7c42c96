#pragma once
#include "store/records.hpp"

// Places come and go.

// Stores a copy of the row and gives the stored city. A row without an ID gets a new one; one with the ID of a
// stored city replaces it. Links of a row that is not stored are set like this: row.LookID = Link(look).
City addCity(StoryInfo& story, CityRow row);
// A copy of its row without an ID, in no table or index.
CityRow getCloneCity(City city);

// Demolishes a place: its armies and officers move to the nearest main cities, its works end, and it is removed.
void setCityDestory(City city);
// Takes a place out of the game, and demolishes those attached to it. False when it was not stored.
bool removeCity(City city);
