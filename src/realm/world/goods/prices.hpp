#pragma once
#include <string_view>

#include "store/records.hpp"

// How a city's market judges and prices goods.

// The ratios above which a market has enough of a good, and too much of it.
constexpr double plentifulRatio = 4, surplusRatio = 7;

// What the game's rules multiply the people's spending by.
double getSpendFactor(const StoryInfo& story);

// The stock ratio: the market's stock against what the city's economy takes up; for its own figures, or given ones.
// Without any production it is infinite for a good in stock and not a number for any other: every comparison fails.
double getSpecialitySell2Standard(City city, Id good);
double getSpecialitySell2Standard2(City city, Id good, double stock, double produceValue);
// The price factor of a good in this market, and the word for how much of it there is.
double useStoreValue(City city, Id good);
std::string_view useStoreInfo(City city, Id good);

// The price of one unit in this market: for its own figures, or given ones. 0 for an unknown good.
double getSpecialitySellPriceByStore(City city, Id good);
double getSpecialitySellPriceByStore2(City city, Id good, double stock, double produceValue);
// The same once so many more units lie in it.
double getSellPriceAfterDelivery(City city, Id good, double units);
// What the whole market stock is worth at those prices.
double getCityStoreValue(City city);
