#pragma once
// The great trading houses, and what a trading office has them do. Each command says itself why it cannot be given.
#include "screens/lists/realm.hpp"
#include "screens/map/played_game.hpp"
#include "screens/tables/table_window.hpp"
#include "store/records.hpp"

void openTradingPurchase(City office, PlayedGame game);
void openTradingSale(City office, PlayedGame game);
void openTradingEscort(City office, PlayedGame game);
// What the faction has bought from them and sold to them.
void openInfluenceBusinessRecord(Influence faction);

// The houses at home in its cities.
TableTab tradingHouseTable(Realm realm);
