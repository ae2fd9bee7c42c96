#pragma once
// Where trade crosses the border or the sea.
#include "store/records.hpp"

void openBorderMarket(City place);
void openHarbour(City place);
void openShipLine(Action voyage);
