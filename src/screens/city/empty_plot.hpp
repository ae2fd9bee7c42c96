#pragma once
// What may be built on an empty plot.
#include "store/records.hpp"

void openEmptyPlot(City place);
