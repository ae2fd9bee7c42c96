#pragma once
// 紧急治疗: medicine brings some of the wounded back at once.
#include "realm/throne/orders/order.hpp"

// Whether the city has the art, a governor who is a physician, or a house of healing.
bool canTreatWounded(City city);

struct EmergencyTreatment {
  City city;
  Army army;  // whose wounded; none: the city's own

  std::vector<Army> armies() const;  // those here that have any
  double healed() const;
  std::string question() const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};
