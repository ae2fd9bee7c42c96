#pragma once
// Alliances, presents, envoys, marriages, joint campaigns and fiefs. The lord's answer comes through the queue.
#include "realm/throne/diplomacy/overtures.hpp"

// 结盟
struct LeagueOverture : Overture {
  int extraYears = 0;  // beyond the first

  static constexpr int longest = 3;
  std::vector<Influence> lords() const;
  const char* grudge(Influence other) const;  // "" for none
  double bar(Influence other) const;
  std::string whyReluctant(Influence other, double lack) const;
  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 修好
struct GoodwillGift : Overture {
  double money = 0, food = 0;

  double goodwill() const;
  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 遣使: he travels there, and the player speaks for him on his arrival.
struct EnvoyDispatch : Overture {
  std::vector<Influence> lords() const;
  double days(Influence other) const;
  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 联姻
struct MarriageSuit {
  City city;
  Hero bride, groom, envoy;

  static constexpr double leastFriendliness = 80;
  std::vector<Hero> grooms() const;
  std::vector<Hero> envoys() const;  // the groom's wives last
  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 会盟讨伐: `lord` is the foe.
struct JointCampaign : Overture {
  std::vector<Influence> allies;

  std::vector<Influence> lords() const;
  std::vector<Influence> alliesOnOffer() const;
  double bar(Influence ally) const;
  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 赐地封侯
struct FiefGrant {
  City city;
  Hero lord;
  std::vector<City> lands;
  double money = 0, food = 0;

  std::vector<Hero> candidates() const;  // the most deserving first
  std::vector<City> landsOnOffer() const;
  std::size_t mostLands() const;
  std::string why() const;
  Price price() const;
  std::string apply() const;
};
