#pragma once
#include "store/records.hpp"

// A city's own grain, city->extra.food. A hundred people eat one unit a day.

// The whole days that its granary, or its capacity, would feed its people; the grain for that many days.
double getCityFoodDays(City city);
inline constexpr double hungryBelowDays = 200, leftByRequisition = 60;
double getCityFoodCapacityDays(City city);
double getFood2Days(City city, double days);
// What so much grain lacks to feed them for so many days, and what it has beyond that.
double shortageUnder(City city, double days, double grain);
double surplusOver(City city, double days, double grain);
// What it can store for its faction; what a granary office can hold, 0 for any other place.
double getCityFoodCapacity(City city);
double getCityFoodCapacity2(City office);
