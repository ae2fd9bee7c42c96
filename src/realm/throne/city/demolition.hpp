#pragma once
#include "realm/throne/orders/order.hpp"

// Tears down a building of a city, with those that stand in it. Half of its materials come back. An examination hall
// leaves its site, and whatever stands in it.
struct BuildingDemolition {
  City city;  // the building
  std::string question() const;
  std::string why() const;
  std::string apply() const;
};
