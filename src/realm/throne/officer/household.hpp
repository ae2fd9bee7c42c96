#pragma once
// What the ruler does in person, in the city where he stays. Each but the abdication takes his round.
#include "realm/throne/orders/order.hpp"

// Why he cannot see to anything more there.
std::string whyRulerIsBusy(City city);

// 纳妃
struct LeaderMarry {
  City city;
  Hero bride;

  std::vector<Hero> brides() const;  // the nearest to him in age first

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 赐婚
struct HeroMarry {
  City city;
  Hero groom, bride;

  std::vector<Hero> grooms() const;  // the unmarried first
  std::vector<Hero> brides() const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 访贤: an own officer is honoured by it, anybody else is asked to serve.
struct LeaderVisitFriend {
  City city;
  Hero host;

  std::vector<Hero> hosts() const;  // strangers first

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 召幸
struct LeaderCallWife {
  City city;
  Hero wife;

  std::vector<Hero> wives() const;  // the nearest to a child first

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 教养子女: what the school at the capital stresses.
struct LeaderChildEducation {
  City city;
  int focus = 0;  // 0: nothing; else an Attribute

  std::string why() const;
  std::string apply() const;
};

// 延师
struct LeaderChild2Teacher {
  City city;
  Hero child;
  int subject = 0;  // a place among the four attributes
  Hero teacher;

  std::vector<Hero> children() const;
  std::vector<Hero> teachers() const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 大赦: all prisoners in the faction's cities go free.
struct InfluenceAmnesty {
  City city;

  std::vector<Hero> prisoners() const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 退位让贤
struct LeaderRetire {
  City city;
  Hero heir;

  std::vector<Hero> heirs() const;  // his children first

  std::string why() const;
  Price price() const;
  std::string apply() const;
};
