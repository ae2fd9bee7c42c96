#pragma once
#include <string>
#include <vector>

#include "store/records.hpp"

// What the counsellor would have his ruler look at now.

struct Advice {
  enum Kind { invasion, armyFood, mutiny, calamity, hunger, disloyalty, noGovernor };  // the most pressing first
  Kind kind = invasion;
  City city;  // it is about a city, an officer, or else the whole faction
  Hero hero;
  std::string trouble, remedy;
  bool operator==(const Advice&) const = default;
};

std::vector<Advice> getAdvice(Influence faction);
