#pragma once
#include "store/records.hpp"

// The figures by which cities are compared.

double getCitySize(City city);
double getCityFighting(City city);
double getCityEconomy(City city);
double getCityCulture(City city);
// Grows with every pair of those four: a city that is strong in all beats one that excels in one.
double getCityPower(City city);
double getCityManage(City city);
