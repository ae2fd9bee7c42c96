#pragma once
// Commands that save the armies' food.
#include "realm/throne/orders/order.hpp"

// 召回: armies in the field, where food is dear, go to the nearest of their cities.
struct ArmiesRecall {
  Influence faction;
  std::vector<Army> armies;

  std::vector<Army> candidates() const;  // those without an errand first
  double savedADay() const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 解散: in a city the men join the garrison, in the field they become people of the nearest one.
struct ArmiesDisband {
  Influence faction;
  std::vector<Army> armies;

  std::vector<Army> candidates() const;  // those far from any border first, and then who eats most
  double savedADay() const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 裁军: of each of these garrisons a part becomes people again.
struct GarrisonsDismissal {
  Influence faction;
  std::vector<City> cities;
  double percent = 0;

  std::vector<City> candidates() const;  // those far from any border first, and then who has most
  double savedADay() const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};
