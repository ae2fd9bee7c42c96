#pragma once
// Changing the records of a running game by hand.
#include "screens/orders/refresh.hpp"
#include "store/records.hpp"

void openCityExchange(City city, Refresh refresh = {});
