#pragma once
// In the first ten days of a month a faction may put grain into a granary office or take some out, once.
#include "realm/throne/orders/order.hpp"

// "437·50%": what it holds, and how much of its room that takes.
std::string getReserveText(City office);

struct ReserveMove {
  City city;
  bool isDeposit = true;
  double food = 0;

  std::string title() const;
  std::string whyNotNow() const;
  double most() const;
  std::string why() const;
  std::string apply() const;
};
