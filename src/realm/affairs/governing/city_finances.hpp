#pragma once
// What moves between treasuries at the beginning of a month.
#include "store/records.hpp"

// A main city and its faction pay each other the interest on their loans. Whoever cannot sees his debt grow.
void refreshCityDebitAndCredit(City city);
// What a month's interest and instalment bring the faction; less than nothing when it owes more than it has lent.
double getMonthsService(City city);
// What its faction owes it in money, by instalments too.
double getDebtTo(City city);
// A mine or works of the player hands half its money to his main cities of the sub-region.
void setCityCoin2AreaCity1(City place);

// Once a month: a lesser place hands its money to its city, or to its faction's main cities of the sub-region.
void refreshMoney2City(City place);
