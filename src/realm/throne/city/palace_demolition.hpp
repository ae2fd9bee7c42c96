#pragma once
#include "realm/throne/orders/order.hpp"

// Tears down a palace in which neither emperor nor court lives, as long as the faction keeps another.
struct PalaceDemolition {
  City city;  // the palace

  std::string why() const;
  std::string apply() const;
};
