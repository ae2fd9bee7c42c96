#pragma once
#include "store/records.hpp"

// A city spends a budget on a list of sites, a share every ten days.
struct Investment : Extra {
  Id city, influence;
  Mark money, days;  // the budget, and the time over which it is spread
  Mark rest;         // what is left of it
  std::vector<Id> citys;
  static void fields(Fields& f);
};

// Whether a building of the city can gain by it; an empty plot cannot.
bool isInvestable(City site);

// One payment, which stays in the investing city.
void refreshCityInvestment(Action action);
