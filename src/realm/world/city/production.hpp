#pragma once
#include "store/records.hpp"

// The size of a city's economy, which decides how many goods it makes and buys.

// Its production value: 0 while work is stopped; whether stopped or not.
double getCityProduceValue(City city);
double getCityProduceValue2(City city);
// What its workers earn in a month; what one of them does at the usual wages.
double getWorkerInome(City city);
double getWorkersPay(City city);
