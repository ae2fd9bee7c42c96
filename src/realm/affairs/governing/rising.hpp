#pragma once
#include "store/records.hpp"

// Once a season: the city rises a level when it may, and then pays what it can of its needs from its own stock.
void updateLevel(City city);
