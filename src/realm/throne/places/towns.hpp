#pragma once
// Towns and villages submit to who holds the capital of their sub-region, and then serve it.
#include "realm/throne/orders/order.hpp"

struct TownAbsorption {
  Influence faction;
  City town;

  double strength() const;  // must exceed its people; 0 without its capital
  std::string question() const;
  std::string why() const;
  std::string apply() const;
};

// Why the faction cannot govern a town through its capital, or "". `deed`: "执行措施".
std::string whyNotGoverned(City town, Influence faction, std::string_view deed);

// 征发徭役: labourers of a town set out for its capital, whose treasury gains by their work.
struct CorveeLevy {
  City city, capital;
  double people = 0;

  bool isUnderWay() const;
  double mostPeople() const;
  std::string why() const;
  Price price() const;
  std::string apply() const;
};
