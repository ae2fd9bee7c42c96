#pragma once
// A faction's dealings in grain and goods with its own cities.
#include "realm/throne/orders/order.hpp"

// Its faction buys and sells only so often a round.
std::string whyMarketClosed(City city);
// What the city's people sell: they keep what they will eat this year.
double getSpareGrain(City city);
// 买粮, from the city's granary.
struct BuyInfluenceFood {
  City city;
  double food = 0;

  double mostFood() const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 卖粮, for less than it would cost to buy it back.
struct SellInfluenceFood {
  City city;
  double food = 0;

  double foodPerTael() const;
  double mostFood() const;
  double proceeds() const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 全年收购 and 全年供应: a sub-region's capital trades its surplus or its shortfall by itself. The rate is a percentage of
// the grain that a tael buys, and never to the faction's advantage.
struct StandingGrainOrder {
  City city;
  bool sells = false;
  bool isOn = false;
  double rate = 100;

  static StandingGrainOrder asItStands(City city, bool sells);
  double leastRate() const { return sells ? 100 : 50; }
  double mostRate() const { return sells ? 200 : 100; }

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 自动采购
struct CityAutoBusiness {
  static constexpr double mostCount = 10000;
  City city;
  Id good;
  double count = 0;

  std::vector<Action> running() const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};
// 运输: goods of the city's own stock go to another place of its faction.
struct GoodsTransport {
  enum Frequency { once, monthly, eachSeason };
  City city, target;
  Stock goods;
  Frequency frequency = once;

  double pieces() const;
  std::vector<Action> running() const;  // the lines that begin or end in the city

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 铸币
struct InfluenceCoin {
  City city;
  double copper = 0;

  double mostCopper() const;
  double coinsPerDay() const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};
