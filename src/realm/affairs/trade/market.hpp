#pragma once
#include "store/records.hpp"

struct TradingRow;

// Goods are brought to market and sold.

// What the people keep back for taxes and hard times. Without it, a place that is offered the goods of richer
// neighbours would spend its last coin, round after round.
double getSavings(City city);

// After the census: the goods of which its market has too much, with their whole counts.
Stock getMarketSurplus(City city);

// The trading house in the capital of its sub-region, which buys what a town or village has. Null where there is none,
// or a border lies between them.
const TradingRow* getTownsBuyer(City town);
// Every round, after the census: the people of the player's city buy from its market, and his towns and villages sell to
// that house. The money goes to the faction.
void refreshStore(City city);
// After the census: its owner's main cities of the sub-region send it what they offer. False when there are none.
bool stockMarket(City city);
// Once a month, after the census: a governor stocks his market from his sub-region; a city with a market hall passes
// its surplus on within the region.
void refreshSpeciality2Store(City city);
// How many units of a good a city's people can buy in a round, if its market has them.
double getPeoplesDemand(City city, Id good);
// What the market of the player's city may take in within a month, from what it holds and what it will be sent.
double getExpectedSales(City city);

// At the year's end a computer faction's city is cleared of its own stock, and the value booked.
void doSellOutCitySpeciality(City city);
