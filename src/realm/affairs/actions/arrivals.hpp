#pragma once
#include <vector>

#include "store/records.hpp"

// Who and what is on its way to a city.

enum class Arriving { officers, soldiers, governors, caravans, goods, armies, enemies };

struct Arrival {
  Arriving kind;
  double days = 0;   // 0 for what walks the map
  double count = 0;  // men, or the value of a cargo
  Hero hero = {};
  Army army = {};
  City from = {};
};

// By kind; within one, the timed processes first and then the armies on the map.
std::vector<Arrival> getArrivals(City city);
// The standing order that has sent a shipment from one city to the other, while it lasts.
Action getTransportLine(City from, City target);
