#pragma once
#include "store/records.hpp"

// A border market's orders to foreign cities.
struct BorderTrade {
  struct Order {
    double count = 0, price = 0;  // the price of one piece
    static void fields(Fields& f);
  };
  Id city, influence;
  Map<Map<Order>> speciality;  // by seller and good
  int times = 0;               // for the ledger: 1 every ten days, 2 monthly, 3 every season
  std::optional<double> days;  // until they run again; absent: they run once
  static void fields(Fields& f);
};

// Buys what the sellers have and the faction can pay for.
void refreshBorderTrade(Action action);
