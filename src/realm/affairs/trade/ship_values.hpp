#pragma once
#include "store/records.hpp"

// What a line of ships can do and what it costs. Without a captain it does nothing and costs nothing.

// The goods that count as its ships; what those of a line are worth; that and its funds.
std::vector<Id> getShipKinds();
double getShipsPrice(const StoryInfo& story, const TradeLine& line);
double getProperty2Ship(const StoryInfo& story, const TradeLine& line);

// What a voyage earns is in proportion to this.
double getMerchantTalent(Hero captain);
double getWeight2Ship(Hero captain, const TradeLine& line);
// In points of its route a day, to two decimals.
double getSpeed2Ship(Hero captain, const TradeLine& line);
double getFight2Ship(Hero captain, const TradeLine& line);

// A month's wages, a season's repairs, a month's food.
double getMonthMoney2Ship(Hero captain, const TradeLine& line);
double getSeasonMoney2Ship(Hero captain, const TradeLine& line);
double getFood2Ship(Hero captain, const TradeLine& line);
// The share of its funds that he hands to the port's owner each month, in whole percents: 0.07.
double getPay2Ship(Hero captain, City port);

// Whether the port has this line, and its captain lives and serves the line's faction.
bool isTrade2ShipRunningEnabled(City port, Id route);
// What a voyage is worth to the cities that it serves.
double getIncome2PerShip(const StoryInfo& story, const TradeLine& line);
// These: the ports of call and the main cities behind them, but for the enemy's.
std::vector<City> getCustomers(Influence faction, Id route);
// What the next voyage brings, as they can pay no more than they have.
double getVoyageProceeds(City port, const TradeLine& line);
