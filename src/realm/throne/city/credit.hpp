#pragma once
#include "realm/throne/orders/order.hpp"

// Why the faction can't put so much money aside: other lords are to get it, and would come to an empty treasury.
std::string whyOwed(Influence faction, double money);

// Money between a faction and the treasury of one of its main cities. What stays open bears interest every month.
struct CityCredit {
  enum Deal { borrow, repay, lend, recall, borrowByInstalments };
  static constexpr std::array terms{3, 6, 12};  // months
  City city;
  Deal deal = borrow;
  double money = 0;
  int term = 0;  // a place among the terms

  double mostMoney() const;
  double instalment() const;

  std::string why() const;
  Price price() const;
  std::string apply() const;

 private:
  bool isBorrowing() const { return deal == borrow || deal == borrowByInstalments; }
  bool factionPays() const { return deal == repay || deal == lend; }
};
