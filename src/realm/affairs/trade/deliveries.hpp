#pragma once
// What places hand in without being asked.
#include "base/calendar.hpp"
#include "store/records.hpp"

// Whether it is one of those that can deliver their goods to another city.
bool canDeliver(City place);
// Every month: a mine, works or harbour of the player sends all its goods to the city that it delivers to. The link
// breaks when that city is no longer his.
void refreshTransportSpeciality(City place);
// At each harvest: a main city's faction gets what its hired farmers have grown.
void refreshFood2Employ(City city);
void harvestHiredFields(City city, Date date);
