#pragma once
// The commands of trade that are given in a city.
#include "screens/orders/choices.hpp"
#include "screens/orders/refresh.hpp"
#include "store/records.hpp"

// Its caravans; a new one; and the goods that it offers them.
void openCityBusiness(City city, Refresh refresh = {});
void openNewCaravan(City city, Refresh refresh = {});
void openCityTradeList(City city, Refresh refresh = {});
void openBorderTrade(City city, Refresh refresh = {});
// Those of its orders to foreign neighbours that still stand, by the IDs of their processes.
Choices getBorderOrders(City city);
// Imports, exports and trade wars.
void openInfluenceBusiness(City city, Refresh refresh = {});
