#pragma once
// The commands of trade that are given in a city.
#include "store/records.hpp"
#include "toolkit/global/played_game.hpp"
#include "toolkit/orders/choices.hpp"

// Its caravans; a new one; and the goods that it offers them.
void openCityBusiness(City city, PlayedGame game);
void openNewCaravan(City city, PlayedGame game);
void openCityTradeList(City city, PlayedGame game);
void openBorderTrade(City city, PlayedGame game);
// Those of its orders to foreign neighbours that still stand, by the IDs of their processes.
Choices getBorderOrders(City city);
// Imports, exports and trade wars.
void openInfluenceBusiness(City city, PlayedGame game);
