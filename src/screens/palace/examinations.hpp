#pragma once
#include "screens/orders/refresh.hpp"
#include "store/records.hpp"

// The candidates of the city's faction by degree, to be employed or sent home.
void openExaminations(City city, Refresh refresh = {});
