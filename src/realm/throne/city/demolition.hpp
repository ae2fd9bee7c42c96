#pragma once
#include "realm/throne/orders/order.hpp"

// Tears down a building of a city, with those that stand in it. Half of its materials come back. What the player
// has raised is gone altogether, what was there before him leaves its site; that of an examination hall keeps whatever
// stands in it.
struct BuildingDemolition {
  City city;  // the building
  std::string question() const;
  std::string why() const;
  std::string apply() const;
};
