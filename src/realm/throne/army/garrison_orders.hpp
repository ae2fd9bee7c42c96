#pragma once
// Commands that move a city's soldiers: home, to its outposts, to other cities, to armies in the field.
#include "realm/throne/orders/order.hpp"

// Why the garrison cannot take so many more men; "" when it can.
std::string whyNoRoomInGarrison(City city, double men);
// Why nobody gets out of the city on that command; "" when it is neither besieged nor deterred.
std::string whyShutIn(City city, std::string_view command);

// 解散: the men return to the garrison.
struct ArmyDisband {
  City city;
  Army army;

  double men() const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 据点布防: how a city shares its men out among its outposts.
struct OutpostPlan {
  static constexpr double mostShare = 9;
  struct Post {
    City outpost;
    double share = 0, least = 0;
  };
  City city;
  bool isPlanned = false;
  std::vector<Post> posts;

  std::string why() const;
  std::string apply() const;
};
OutpostPlan describeOutposts(City city);

// 裁军: soldiers become people again.
struct CitySoldierDismiss {
  City city;
  double men = 0;

  double mostMen() const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 输送兵力: men go to another city, unseen; or, as a standing order, under an officer across the map.
struct SendArmySoldier {
  static constexpr const char* title = "输送兵力";
  City city, target;
  bool isStanding = false;
  double garrison = 0, reserves = 0, wounded = 0;
  Hero escort;
  bool escortReturns = true;

  std::vector<City> targets() const;  // the nearest first
  std::vector<Hero> escorts() const;
  double mostGarrison() const;
  double mostReserves() const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};
// 救援增兵: men of the garrison fill up the main troops of an army in the field.
struct ArmyRescue {
  static constexpr const char* title = "救援增兵";
  City city;
  Army army;
  double men = 0;

  std::vector<Army> armies() const;  // the nearest first
  double mostMen() const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};
// The men that an army lacks, those on their way to it counted.
double getRoomInRanks(Army army);
