#pragma once
// What mines, buildings and the facilities on the map have in common.
#include "realm/throne/orders/order.hpp"

// The goods that it makes or has stopped making, and those in its own stock; each once.
std::vector<Id> getSiteGoods(City site);
// How much of one it makes in a round: whole units, or hundredths below one. A good that is listed twice is made twice.
double getSiteOutput(City site, Id good);

// The city that gets its goods every month, while that has the same owner.
City getTransferCity(City site);

struct TransferCity {
  City city;
  City target;  // none: the goods stay

  std::vector<City> targets() const;
  std::string why() const;
  std::string apply() const;
};

// Tears down what a build team has raised, once armies and officials have left it.
struct FacilityDemolition {
  City city;

  std::string question() const;
  std::string why() const;
  std::string apply() const;
};

// What a post house evens out among its neighbours every month.
struct PostDispatch {
  static constexpr double mostFoodDays = 360;
  City city;
  bool sharesMarkets = false;
  std::vector<Id> styles;
  double foodDays = 0;

  std::string why() const;
  std::string apply() const;
};
