#pragma once
// What a trading office in one of the faction's cities has its trading house do. `city` is that building.
#include "realm/throne/orders/order.hpp"
#include "realm/world/faction/resources.hpp"

// 采购 from the market of the house's home, and 出售 to it: each once a round for all offices of one kind.
struct HouseDeal {
  City city;
  Dealing kind = Dealing::buy;
  Stock goods;

  Stock offered() const;
  double priceOf(Id good, double count) const;  // of the whole lot
  double total() const;

  bool isDoneThisRound() const;
  std::string whyClosed() const;  // whatever is chosen
  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 押送 to another main city: one at a time for all offices of one kind.
struct HouseEscort {
  City city, target;
  Stock goods;

  std::vector<City> targets() const;

  std::string whyClosed() const;
  std::string why() const;
  Price price() const;
  std::string apply() const;
};
