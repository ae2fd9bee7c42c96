#pragma once
#include "realm/throne/orders/order.hpp"

// Why there are no reserves to call in, or when there will be.
std::string whyNoRecruits(City city);

// 征兵: reserves join the garrison.
struct ArmyRecruit {
  City city;
  Hero officer;
  double men = 0;

  std::vector<Hero> recruiters() const;  // who raises most comes first
  double mostMen() const;

  std::string whyNotHere() const;  // whoever is chosen
  std::string why() const;
  Price price() const;
  std::string apply() const;
};
