#pragma once
// What the ship lines of the player's ports do as the calendar turns.
#include "store/records.hpp"

// Every round: each line that lies in its harbour sets sail.
void refreshTradeShip(City port);
// Every month: it pays its crew and its tax out of its own funds, draws the faction's food, and spreads the goods of
// which one of his ports of call has plenty among the others.
void refreshMonthMoney2TradeShip(City port);
// Every season: it pays for the repair of its ships.
void refreshSeasonMoney2TradeShip(City port);
