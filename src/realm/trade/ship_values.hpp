#pragma once
#include "store/records.hpp"

// What a line of ships can do. Without a captain it carries nothing and does not move.

double getWeight2Ship(Hero captain, const TradeLine& line);
// In points of its route a day, to two decimals.
double getSpeed2Ship(Hero captain, const TradeLine& line);
// Whether the port has this line, and its captain lives and serves the line's faction.
bool isTrade2ShipRunningEnabled(City port, Id route);
// What one voyage brings; 0 when the port has no such line.
double getIncome2PerShip(City port, Id route);
