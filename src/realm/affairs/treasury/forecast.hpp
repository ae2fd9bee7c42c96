#pragma once
#include "store/ledger.hpp"
#include "store/records.hpp"

// What the loans of his cities bring and cost, and what he owes other lords, are lines of their own in the forecast; the
// others are called after the account under which they will be booked.
constexpr const char *monthsService = "借贷本息", *dueToLords = "到期之债";
// What the coming month brings the player and costs him, apart from war.
LedgerLines forecastMoney(Influence faction);
// The same of every month, without the debts that are paid once.
double getMonthsBalance(Influence faction);
// What he has beyond his debts and the expenses of half a year: who spends on his cities keeps less in store.
double getIdleMoney(Influence faction);
