#pragma once
#include <string>
#include <vector>

#include "store/records.hpp"

// What one officer achieves on an errand there. One who lacks what it takes does nothing.

struct ErrandYield {
  std::vector<std::string> lines;  // rich
  Item treasure;
};

// A line for each treasure that he misses, with how far he falls short, until he finds one.
ErrandYield searchForTreasure(Hero hero, City city);

// The gold that he has brought his faction.
double findGold(Hero hero);

// The places attached to a city, but for its empty plots.
std::vector<City> getErrandFacilities(City city);
// Those of them that make goods, or have stopped to.
std::vector<City> getWorkshops(City city);
ErrandYield extortGoods(Hero hero, City city);
ErrandYield visitFacility(Hero hero, City city);

// The styles of goods that his liking sends him after, and how many he brings.
std::vector<Id> getSoughtStyles(Hero hero);
double getSoughtAmount(Hero hero);
ErrandYield searchForGoods(Hero hero, City city);
