#pragma once
#include "store/records.hpp"

// A city's own money, city->extra.money.

// Once a month: a lesser place hands its money to its city, or to its faction's main cities of the sub-region.
void refreshMoney2City(City place);
