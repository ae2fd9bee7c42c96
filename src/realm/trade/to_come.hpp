#pragma once
#include "store/records.hpp"

// Caravans, ships and trading houses: processes that are called in their place and do nothing yet.

void refreshBusinessTeam(City city);
void refreshTradeShip(City city);
void refreshMonthMoney2TradeShip(City city);
void refreshSeasonMoney2TradeShip(City city);
void refreshTransportSpeciality(City city);
void refreshFood2Employ(City city);
void refreshCityTrading(StoryInfo& story);
