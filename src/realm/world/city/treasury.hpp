#pragma once
#include "store/records.hpp"

// A city's own money, city->extra.money.

// What lies in the treasuries of these cities.
double sumOfTreasuries(const std::vector<City>& cities);
// Each in turn pays the share of the amount that its treasury has in `wealth`, as far as it can. Returns what they have paid.
double drawFromTreasuries(const std::vector<City>& payers, double amount, double wealth);
