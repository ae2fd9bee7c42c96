#pragma once
// A city's caravans, and what it gives them to carry.
#include <optional>

#include "realm/throne/orders/order.hpp"
#include "realm/world/army/caravan.hpp"

// 组建商队: it waits in the city until there is a cargo that is worth the way.
struct CityBusiness {
  City city;
  Hero leader;
  City partner;
  double men = 0;
  BusinessMode mode = BusinessMode::cycle;
  bool isQuick = false;

  std::vector<Hero> leaders() const;   // the spared first, and of them who carries most
  std::vector<City> partners() const;  // the nearest first
  double mostMen() const;

  // What the people there can pay for a load from here, as the two markets stand today; foodstuffs feed the armies
  // instead. Nothing when no load is worth the way.
  std::optional<double> salesOfTrip(City from, City to) const;
  // Whether one of the nearest cities lacks enough of what this one can spare.
  static constexpr std::size_t mostPartnersWeighed = 24;
  bool hasWorthyLoad() const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 解散, of a caravan that stands in a city.
struct CaravanDisband {
  Army army;

  std::string why() const;
  std::string apply() const;
};

// 贸易清单: the goods of its own stock that go to the markets and to its caravans.
struct CityTradeList {
  City city;
  std::vector<Id> goods;

  // As it lists them now; while it lists nothing, as a new owner finds it, all that it makes and caravans carry.
  static CityTradeList suggested(City city);
  std::vector<Id> offered() const;  // what it makes, holds or lists, without what its great work takes

  std::string why() const;
  std::string apply() const;
};

// Each of these cities lists what is suggested for it.
struct SuggestedTradeLists {
  Influence faction;
  std::vector<City> cities;

  std::string question() const;
  std::string why() const;
  std::string apply() const;
};
