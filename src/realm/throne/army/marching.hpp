#pragma once
// The armies of a city set out.
#include "realm/throne/army/outlook.hpp"
#include "realm/throne/orders/order.hpp"

// The battle armies of a city that have a leader and men.
std::vector<Army> getArmiesReady(City city);
// The days of rations for such a way, and for some fighting at its end.
double rationsForMarch(int days);
// The strongest of the other hostile neighbours, if those who stay behind would be easy prey for him.
City getMenace(City city, double staying, Id goal);

// 出征
struct CityArmyGo {
  static constexpr double mostRationDays = 360, usualRationDays = 90;

  City city;
  std::vector<Army> armies;
  PathChoice goal;
  double rationDays = 0;    // each army is topped up to as many
  bool isStanding = false;  // against a city: they fill their ranks and set out whenever a turn finds them at home

  // Hostile armies near the city, invaders before all others, then hostile cities; the nearest first.
  std::vector<PathChoice> foes() const;
  bool canBeStanding() const;
  double mostDaysOfRations() const;
  MarchOutlook outlook() const;
  MarchOutlook outlook(const DaysFed& daysFed) const;  // for who compares several marches
  double foodARound() const;  // what all eat from the treasury in a round in the field, besides their rations

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 急行军: an army hurries unseen to another city, and loses men by it.
struct CityForcedMarch {
  City city;
  Army army;
  City target;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};
