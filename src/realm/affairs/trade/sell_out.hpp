#pragma once
#include <string>

#include "store/records.hpp"

// A place sends all its goods to the market of the richest of its faction's places in the sub-region.

City getSellOutTarget(City city);
// A tael a piece, paid to the place that sends.
double getSellOutFee(City city);
// "" when it can. A city trades once a round, a mine at any time.
std::string whyNoSellOut(City city);
// Gives the fee that was paid. One of its officials may meet somebody over the business.
double setSellOutCitySpeciality(City city, City target);
