#pragma once
// The great trading houses, and what a trading office has them do. Each command says itself why it cannot be given.
#include "screens/orders/refresh.hpp"
#include "screens/tables/table_window.hpp"
#include "store/records.hpp"

void openTradingPurchase(City office, Refresh refresh = {});
void openTradingSale(City office, Refresh refresh = {});
void openTradingEscort(City office, Refresh refresh = {});
// What the faction has bought from them and sold to them.
void openInfluenceBusinessRecord(Influence faction);

// The houses at home in the faction's cities; without a faction, all.
TableTab tradingHouseTable(Influence faction);
