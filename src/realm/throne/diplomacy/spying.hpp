#pragma once
// 卧底: officers who pretend to have left their lord, and wait to be taken on by another.
#include "realm/throne/orders/order.hpp"

// The faction's living agents.
std::vector<Hero> getAgents(Influence faction);

// 派遣
struct SendAgent {
  City city;
  Hero officer;
  Influence target;

  std::vector<Hero> candidates() const;
  std::vector<Influence> targets() const;  // the nearest first

  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 召回
struct RecallAgents {
  City city;
  std::vector<Hero> agents;

  std::string why() const;
  std::string apply() const;
};

// 策反: an agent who has been taken on works on his new lord's governors and commanders.
struct InciteMutiny {
  City city;
  Hero agent;

  std::vector<Hero> insiders() const;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};
