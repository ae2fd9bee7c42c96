#pragma once
#include "store/ledger.hpp"
#include "store/records.hpp"

// What a city can pay of the tax that it owes for a month.
double getPayableTax(City city);
// All that loans bring and cost is one line of the forecast; the others are called after the account under which they will
// be booked.
constexpr const char* monthsService = "借贷本息";
// What an ordinary month brings the player and costs him, apart from war.
LedgerLines forecastMoney(Influence faction);
double getMonthsBalance(Influence faction);
// What he has beyond his expenses of half a year: who spends on his cities keeps less in store.
double getIdleMoney(Influence faction);
