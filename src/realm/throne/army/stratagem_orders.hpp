#pragma once
// An idle official sends word to an army in the field.
#include "realm/throne/orders/order.hpp"

// 劳军
struct ArmyEncourage {
  City city;
  Army army;
  Hero officer;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 扰敌 and 伪报: his wits against those of the army's officers. Won or lost, it takes his round and teaches him.
struct ArmyPlot {
  enum Kind { disturbance, fakeOrder };
  City city;
  Kind kind = disturbance;
  Army army;
  Hero officer;

  std::vector<Army> armies() const;
  std::string whyNotAgainst(Army target) const;
  std::string whyAgainstNobody() const;
  std::vector<Hero> planners() const;  // the likeliest first
  bool wouldSucceed(Hero planner) const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};
