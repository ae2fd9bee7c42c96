#pragma once
#include "store/records.hpp"

// The computer's decisions: processes that are called in their place and do nothing yet (realm/to_come.cpp).

// Raises bandit armies against a city that so many men defend; whether any set out.
bool makeThief2City(City city, double defenders);
