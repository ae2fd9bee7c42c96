#pragma once
#include "store/records.hpp"

// The markers that allow a command once a round, month, season or year. Each function lets its commands be used again.

void clearRoundMarkers(City city);
void clearMonthMarkers(City city);
void clearSeasonMarkers(City city);
void clearYearMarkers(City city);
// In the before-phase: a port of the trade ships may export again.
void clearTradingExport(City port);
