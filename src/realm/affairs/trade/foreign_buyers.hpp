#pragma once
// Merchants from abroad who buy up a market.
#include "store/records.hpp"

// They buy nine tenths of all that the market of the player's city offers, if it is worth their while and they can
// carry it. Says whether they did.
bool sellMarketToVisitors(City city, Influence visitors);
// Every month: they come from a foreign neighbour to a city whose border the player has opened. Says whether they bought.
bool refreshBorderTrade(City city);
