#pragma once
// The armies of a city set out.
#include "realm/affairs/battle/forecast.hpp"
#include "realm/affairs/map/route_order.hpp"
#include "realm/throne/orders/order.hpp"

// The battle armies of a city that have a leader and men.
std::vector<Army> getArmiesReady(City city);

// What is to be expected of a march.
struct MarchOutlook {
  bool isReachable = false, isAttack = false;
  Route way = {};
  int days = 0;        // of the slowest army
  double friends = 0;  // the men of own armies that are after the same goal; they may be spent by then
  double relief = 0;   // the men near by who could come to the foe's relief
  double food = 0;     // what all eat from the treasury in a round in the field, besides their rations
  FightForecast fight = {};
  FightForecast relieved = {};  // the same fight after some of them have come
  bool isBarred = false;        // a pass or a port of others has to be taken first

  // Those who are there first fight alone for so many days.
  std::vector<Army> vanguard = {};
  int daysAlone = 0;
  FightForecast fightAlone = {};
  bool losesVanguard() const { return fightAlone.isLost() && fightAlone.own.lasts() < daysAlone; }
};
// Whether they can count on it, though the foe gets relief.
bool isClearlyBetter(const MarchOutlook& outlook);
// Whether it may go either way.
bool isEvenMatch(const MarchOutlook& outlook);
// Of an attack on that city by all of these together, wherever they stand today.
MarchOutlook expectTogether(const std::vector<Army>& armies, City foe);
// By numbers alone.
bool isEasyPrey(double defenders, double attackers);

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
  // A pass or a port of others on that way, which they strike and so must take before they go on.
  City barrier(const Route& way) const;
  // The strongest neighbour, if those who stay behind would be easy prey for him.
  City menace() const;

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
