#pragma once
#include "store/ledger.hpp"
#include "store/records.hpp"

// What a city can pay of the tax that it owes for a month.
double getPayableTax(City city);
// What an ordinary month brings the player and costs him, apart from war and works.
LedgerLines forecastMoney(Influence faction);
double getMonthsBalance(Influence faction);
