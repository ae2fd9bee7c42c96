#pragma once
#include "store/records.hpp"

// The figures by which cities are compared.

double getCitySize(City city);
double getCityFighting(City city);
double getCityEconomy(City city);
double getCityCulture(City city);
