#pragma once
// The worst that a disaster does to a city.
#include "store/records.hpp"

// Each building that is exposed to the event may be destroyed: the better the city builds, the fewer.
void removeBuilding2Event(City city, Id event);
// Its armies, officials and prisoners flee to the nearest main city of their faction, and leave it without a lord.
// With nowhere to go they stay.
void abandonCity(City city);
