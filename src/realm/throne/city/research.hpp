#pragma once
#include "realm/throne/orders/order.hpp"

// 研习: an official brings his city a technology.
struct CityTechnology {
  City city;
  Id technology;
  Hero officer;

  std::vector<Hero> scholars() const;  // the most learned first
  double bonus() const;                // per cent, on the gains of culture

  std::string why() const;
  Price price() const;
  std::string apply() const;
};
