#pragma once
// What war drives a ruler to, and cannot be undone.
#include "realm/throne/orders/order.hpp"

// 处决
struct HeroKill {
  City city;
  Hero prisoner;

  std::string why() const;
  std::string apply() const;
};

// 弃城: the officers move to the nearest city, the soldiers go home, and the city is nobody's.
struct CityRevoke {
  City city;

  City refuge() const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 劫掠: an army that stands before a foreign city carries off a share of what it has.
struct CityPlunder {
  enum Booty { wealth, people };
  Influence faction;
  City target;
  Army army;
  Booty booty = wealth;  // the people come on top of the wealth
  City receiver;

  std::vector<Army> armies() const;     // the largest first
  std::vector<City> receivers() const;  // the nearest first
  double share() const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};
