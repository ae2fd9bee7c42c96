#pragma once
#include "store/records.hpp"

struct TradingRow;

// The great trading houses. Each keeps an account in its home city.

// The houses at home in this city.
std::vector<const TradingRow*> getCityTrading2City(City city);
// When a game is opened: every house that has no account yet gets its first million.
void openTradingAccounts(StoryInfo& story);

// A house's money and its opinion of the city's owner; 0 without an account here. The money of all houses here.
double getCityTradingMoney(City city, Id house);
double getCityTradingOpinion(City city, Id house);
double getCityTradingTotalMoney(City city);
// Each adds a signed amount; nothing happens without an account here.
void setCityTradingMoney(City city, Id house, double amount);
void setCityTradingOpinion(City city, Id house, double amount);
// The houses forget what they thought of the city's owner.
void clearCityTradingOpinion(City city);
