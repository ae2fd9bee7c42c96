#pragma once
// Floods and harvests, plague and festivals. A city's event is set in the after-phase and shows until the next turn.
#include <string>

#include "store/records.hpp"

// Every round: a main city gets the event that the turn has in store for it, or else perhaps one by lot.
void setCityEvent(City city);
// The event happens there, with all that it does; nothing for an unknown one.
void updateEvent(City city, Id event);

// What its present event is called.
const std::string& getCityEvent(City city);
// The value of government that it lowers most.
CityValue getHarmedValue(City city);

// The events that can come to a city by lot. A city without a list of its own may get any, and keeps it that way.
void addEvent(City city, Id event);
void removeEvent(City city, Id event);
