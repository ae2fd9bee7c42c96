#pragma once
#include <algorithm>

#include "store/records.hpp"

// Moving things without losing or making any: never more than there is, never more than fits. Each says what moved.

// From one treasury, granary or pool of men to another.
template <class From, class To> double transfer(From& from, To& to, double amount) {
  const double moved = std::max(0.0, std::min({amount, static_cast<double>(from), To::high - to}));
  from -= moved;
  to += moved;
  return moved;
}

// From one garrison to another.
double moveGarrison(City from, City to, double men);

// Divides a pool among so many receivers. The last gets what does not divide; a pool too small for all gives one each
// to the first.
std::vector<double> shareOut(double pool, std::size_t receivers);
