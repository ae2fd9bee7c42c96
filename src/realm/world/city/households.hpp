#pragma once
#include "store/records.hpp"

// How a city's people work and whose its fields are.

// Its farmers, workers and merchants. Together they may be fewer or more than its people.
double getCityFarmer(City city);
double getCityWorker(City city);
double getCityBusinessMan(City city);
// The people on officers' estates in a main city.
double getHouseHold2Offical(City city);

// The public fields.
double getOfficalField(City city);
// What a field costs here, to two decimals; 0 without a faction or people.
double getFieldPrice(City city);
