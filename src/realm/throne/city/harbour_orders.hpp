#pragma once
// A harbour's ship lines and its voyages to far lands. It is a small place: men and officers may also come from the
// capital of its sub-region, ships from wherever the faction has them.
#include "realm/throne/orders/order.hpp"

struct OceanDestination;

// The kinds of ship that a line can use, as far as the faction holds them.
Stock getShipsAtHand(Influence faction);
// Who could command a line of this harbour; the best merchant first.
std::vector<Hero> getCaptains(City port);

// 开辟航线
struct OpenShipLine {
  City city;
  Id route;
  Hero captain;
  Stock ships;
  double crew = 0, funds = 0;

  std::vector<Id> routes() const;  // the harbour's own that nobody sails
  double mostCrew() const;
  TradeLine line() const;  // as it would be

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 更换船长
struct ChangeCaptain {
  City city;
  Id route;
  Hero captain;

  std::string why() const;
  std::string apply() const;
};

// 追加资金
struct FundShipLine {
  City city;
  Id route;
  double funds = 0;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 解散
struct DismissShipLine {
  City city;
  Id route;

  std::string why() const;
  std::string apply() const;
};

// 远洋: the money comes home with a profit and with foreign goods.
struct SendOceanVoyage {
  static constexpr double leastShips = 5, leastMoney = 10000, mostMoney = 1000000;
  City city;
  Id chart;
  double money = 0;

  std::vector<const OceanDestination*> destinations() const;  // those of the faction's charts
  static double proceeds(const OceanDestination& land, double money);

  std::string why() const;
  Price price() const;
  std::string apply() const;
};
