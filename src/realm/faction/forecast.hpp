#pragma once
#include "store/ledger.hpp"
#include "store/records.hpp"

// What a city can pay of the tax that it owes for a month.
double getPayableTax(City city);
// What an ordinary month brings the player and costs him, apart from war. Each line is called after the
// account under which it will be booked, but all that loans bring and cost is one line.
constexpr const char* monthsService = "借贷本息";
LedgerLines forecastMoney(Influence faction);
double getMonthsBalance(Influence faction);
