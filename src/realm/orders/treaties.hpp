#pragma once
// What a ruler asks of other lords, and offers them. The lord's answer comes through the queue.
#include "realm/orders/order.hpp"

// Those in play that have a ruler, the friendliest first.
std::vector<Influence> getOtherLords(Influence faction);

// What all have in common: an idle official of the city goes to a lord, and is used whatever the answer.
struct Overture {
  City city;
  Influence lord;
  Hero envoy;

  std::vector<Hero> envoys() const;  // the most winning first
  // How inclined that lord would be with this envoy; each request has its bar.
  double inclination(Influence other) const;

 protected:
  std::string whyNotSent(const std::vector<Influence>& lords) const;
};

// 结盟
struct LeagueOverture : Overture {
  int extraYears = 0;  // beyond the first

  static constexpr int longest = 3;
  std::vector<Influence> lords() const;
  double bar(Influence other) const;
  std::string why() const;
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

  static constexpr double leastFriendliness = 50;
  std::vector<Hero> grooms() const;
  std::string why() const;
  std::string apply() const;
};

// 要求归附
struct VassalageDemand : Overture {
  std::vector<Influence> lords() const;
  double bar(Influence other) const;
  std::string why() const;
  std::string apply() const;
};

// What friendliness alone decides, whoever is sent.
struct FriendlyOverture : Overture {
  double inclination(Influence other) const;
};

// 请为附庸
struct VassalageOffer : FriendlyOverture {
  std::vector<Influence> lords() const;
  double bar(Influence other) const;
  std::string why() const;
  std::string apply() const;
};

// 编为军团: a devoted vassal becomes a corps, which never breaks away.
struct CorpsEnrolment : FriendlyOverture {
  std::vector<Influence> lords() const;
  double bar(Influence other) const;
  std::string why() const;
  std::string apply() const;
};

// 解除: of a master, a vassal or a corps.
struct ServiceEnd : Overture {
  std::vector<Influence> lords() const;
  std::string why() const;
  std::string apply() const;
};

// 劝降
struct SurrenderDemand : Overture {
  std::vector<Influence> lords() const;  // those with two cities at most
  double bar(Influence other) const;
  std::string why() const;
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
