#pragma once
// The great trading houses, and what a trading office has them do. Each command says itself why it cannot be given.
#include "store/records.hpp"
#include "toolkit/global/played_game.hpp"
#include "toolkit/tables/realm.hpp"
#include "toolkit/tables/table_window.hpp"

void openTradingPurchase(City office, PlayedGame game);
void openTradingSale(City office, PlayedGame game);
void openTradingEscort(City office, PlayedGame game);
// What the faction has bought from them and sold to them.
void openInfluenceBusinessRecord(Influence faction);

// The houses at home in its cities.
TableTab tradingHouseTable(Realm realm);
