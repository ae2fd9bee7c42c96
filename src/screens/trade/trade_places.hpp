#pragma once
// Where trade crosses the border or the sea.
#include "store/records.hpp"

void openBorderMarket(City place);
void openHarbour(City place);
// A line of ships, by its harbour and route or by the voyage that it is on.
void openShipLine(City port, Id route);
void openShipLine(Action voyage);
