#pragma once
#include "realm/throne/orders/order.hpp"

// 练兵: an official drills an army that stands in his city or headquarters, and its officers learn from him.
struct CityTraining {
  City city;
  Army army;
  Hero trainer;

  std::vector<Army> armies() const;    // whose lieutenant has had no task
  std::vector<Hero> trainers() const;  // the strongest first
  std::string whyNotHere() const;      // whatever army and trainer are chosen

  std::string why() const;
  Price price() const;
  std::string apply() const;
};
