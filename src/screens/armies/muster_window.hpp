#pragma once
#include "screens/orders/refresh.hpp"
#include "store/records.hpp"

// A new army, with the best that the city has filled in; or one that stands in a city, as it is.
void openMuster(City city, Refresh refresh = {});
void openRemuster(Army army, Refresh refresh = {});
