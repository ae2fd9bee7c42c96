#pragma once
// Buying from and selling to other factions' lands.
#include "realm/throne/orders/order.hpp"

// 边境互市: at today's prices, for as long as the order stands.
struct OrderBorderTrade {
  enum Frequency { once, eachRound, monthly, eachSeason };
  City city, seller;
  Stock goods;
  Frequency frequency = once;

  std::vector<City> sellers() const;  // foreign neighbours with goods; a border market reaches those of its neighbours

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 通商: with an ally or a vassal, until one of them has had enough.
struct LeagueTrade {
  Influence faction, partner;
  bool isOpen = false;

  std::string why() const;
  std::string apply() const;
};

// 开放边境
struct OpenBorder {
  City city;
  bool isOpen = false;

  std::string why() const;
  std::string apply() const;
};

// Who carries a city's foreign trade: the routes of its ship lines, then the trading houses with an office in the
// faction's land.
std::vector<Id> getCarriers(City city);
// The capitals of the sub-regions that other factions hold, the nearest first.
std::vector<City> getForeignCapitals(City city);

// 进口: paid at once.
struct OrderImport {
  City city, capital;
  Stock goods;
  Id carrier;
  bool isCyclic = false;
  double mostPieces = 0;  // of each later purchase

  Stock offered() const;  // by the foreign cities of the capital's sub-region

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 出口: a batch a month, paid on delivery.
struct OrderExport {
  static constexpr double mostBatches = 12;
  City city, capital;
  Id good;
  double count = 0, batches = 1;
  Id carrier;

  std::vector<City> markets() const;  // the foreign capitals, but for a foe's
  double mostCount() const;           // what the faction holds and that market can take
  double gain() const;                // of a batch

  std::string why() const;
  Price price() const;
  std::string apply() const;
};
