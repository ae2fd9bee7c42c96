#pragma once
// The armies of a city set out.
#include "realm/battle/forecast.hpp"
#include "realm/map/route_order.hpp"
#include "realm/orders/order.hpp"

// The battle armies of a city that have a leader and men.
std::vector<Army> getArmiesReady(City city);
// What an army eats of its own rations in a day.
double getRationsADay(Army army);

// What is to be expected of a march.
struct MarchOutlook {
  bool isReachable = false, isAttack = false;
  Route way = {};
  int days = 0;        // of the slowest army
  double friends = 0;  // the men of own armies that are after the same goal; they may be spent by then
  double relief = 0;   // the men whom the foe has in the cities around
  double food = 0;     // what all eat from the treasury in a round in the field, besides their rations
  FightForecast fight = {};
};
// Whether they can count on it, whoever comes to the foe's relief.
bool isClearlyBetter(const MarchOutlook& outlook);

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

// Where the player's armies stand best against it: of the nearest cities that have any, the first that would beat it, or
// else that could hold their own, or else the nearest.
City findBaseAgainst(City foe);
// The nearest neighbour that the armies free for a campaign would clearly beat and no other army of ours is after. Nobody
// while another neighbour waits for them to leave.
std::optional<CityArmyGo> findEasyPrize(City city);
// As many armies as a city lacks to match its foes, from the nearest city that can spare them in time. If only several
// can together, from the one that sends most: once they are under way, the next call finds the others.
std::optional<CityArmyGo> findRelief(City besieged);
// The nearest armies that wait in the field and can be there in time, if they are enough by themselves.
std::vector<Army> findRescuers(City besieged);

// 调往边境: the armies of these cities that have no errand and no foe near join those of the nearest border cities.
struct MarchToBorder {
  Influence faction;
  std::vector<City> cities;

  std::vector<CityArmyGo> marches() const;

  std::string question() const;
  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 调集援军: armies from elsewhere join those of a city, to beat a foe together.
struct MarchToJoin {
  City city, foe;
  std::vector<CityArmyGo> marches = {};
  int days = 0;           // until the last of them has come
  MarchOutlook outlook;   // of an attack by all of them
  bool isEnough = false;  // to count on it

  std::string question() const;
  std::string why() const;
  Price price() const;
  std::string apply() const;
};
// Those that have no errand, from the nearest cities on, until they are enough.
MarchToJoin callForHelp(City city, City foe);

// A city's armies that have no errand. None while foes march on it; on the border one stays behind where the garrison is
// smaller than any of them.
std::vector<Army> getArmiesForCampaign(City city);
// The same of a city inside the realm that its garrison can guard alone.
std::vector<Army> getArmiesToSpare(City city);
// 急行军: an army hurries unseen to another city, and loses men by it.
struct CityForcedMarch {
  City city;
  Army army;
  City target;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};
