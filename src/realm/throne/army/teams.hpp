#pragma once
// Small bands that leave a city at once, to build or to explore.
#include "realm/affairs/map/route_order.hpp"
#include "realm/throne/orders/order.hpp"

// Why the city's faction cannot afford a pass; "" when it can.
std::string whyNoPass(City city);

// 营建, 新建港口, 新建关口: a build team walks to the end of the route, and waits there for the order to begin.
struct Army2Build {
  City city;
  Id look;
  Hero leader;
  PathChoice goal;
  Id station;  // which town a new one is to be

  std::vector<Id> looks() const;     // but for ports and passes
  std::vector<Id> stations() const;  // those of the city's own region first, then of the nearest
  std::vector<Hero> leaders() const;
  double workers() const;  // of the reserves
  // The team as it would stand on its site, not stored.
  ArmyRow draft() const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 探索队
struct InfluenceExplore {
  static constexpr double leastMen = 100;
  City city;
  Hero leader;
  double men = leastMen;
  PathChoice goal;

  std::vector<Hero> leaders() const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};
