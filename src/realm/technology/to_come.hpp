#pragma once
#include "store/records.hpp"

// Technology: processes that are called in their place and do nothing yet.

// The city learns it, unless it knows it already. Returns what its values of culture have gained.
double addTechnology(City city, Id technology, double bonus = 0);
