#pragma once
// What a headquarters sees within its effect range, and what it can do there.
#include "realm/throne/orders/order.hpp"

// Of every other faction, allies too.
std::vector<City> getForeignPlacesInRange(City headquarters);
std::vector<Army> getForeignArmiesInRange(City headquarters);
// On the map.
std::vector<Army> getOwnArmiesInRange(City headquarters);

// Whether it calls up men each month.
void setConscription(City headquarters, bool isOn);

// Its cleverest free official steals into a foreign army.
struct SabotageMission {
  City city;
  Army target;

  bool isOffered() const;
  Hero agent() const;
  std::string question() const;
  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// Its best free commander brings an own army men of the garrison, and heart.
struct ReliefMission {
  static constexpr double men = 3000;
  City city;
  Army target;

  bool isOffered() const;
  Hero agent() const;
  std::string question() const;
  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// Its officials teach it to raise their own kinds of troops.
struct TroopTeaching {
  City city;

  std::vector<Id> styles() const;  // that it would learn
  std::string apply() const;
};

// Armies in it and around it are sent against one place.
struct HeadquartersAttack {
  City city;
  std::vector<Army> armies;
  City target;
  double rationDays = 0;  // for those that set out from it

  std::vector<Army> armiesReady() const;
  double mostDaysOfRations() const;
  std::vector<City> targets() const;
  std::string whyOutOfReach(City place) const;  // of one of the armies chosen
  std::string why() const;
  Price price() const;
  std::string apply() const;
};
