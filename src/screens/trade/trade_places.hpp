#pragma once
// Where trade crosses the border or the sea.
#include "toolkit/global/played_game.hpp"

void openBorderMarket(City place, PlayedGame game);
void openHarbour(City place, PlayedGame game);
// A line of ships, by its harbour and route or by the voyage that it is on.
void openShipLine(City port, Id route, PlayedGame game);
void openShipLine(Action voyage, PlayedGame game);
