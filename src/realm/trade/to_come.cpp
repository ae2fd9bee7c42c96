// Whoever builds one of these gives it a header of its own, and takes it out of these two files.
#include "realm/trade/to_come.hpp"

void refreshBusinessTeam(City) {}
void refreshTradeShip(City) {}
void refreshMonthMoney2TradeShip(City) {}
void refreshSeasonMoney2TradeShip(City) {}
void refreshTransportSpeciality(City) {}
void refreshFood2Employ(City) {}
void refreshCityTrading(StoryInfo&) {}
