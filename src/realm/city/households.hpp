#pragma once
#include "store/records.hpp"

// How a city's people work and whose its fields are.

// Its farmers, workers and merchants. Together they may be fewer or more than its people.
double getCityFarmer(City city);
double getCityWorker(City city);
double getCityBusinessMan(City city);
// An amount for each hundred of its people; the amount itself when it has none.
double perHundredPeople(City city, double amount);
// The people on officers' estates in a main city.
double getHouseHold2Offical(City city);

// The public fields; those that could still be given to hired hands.
double getOfficalField(City city);
double getHireFieldEnabled(City city);
// What a field costs here, to two decimals; 0 without a faction or people.
double getFieldPrice(City city);
