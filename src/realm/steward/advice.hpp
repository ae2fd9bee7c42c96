#pragma once
#include <string>
#include <vector>

#include "store/records.hpp"

// What the counsellor would have his ruler look at now.

struct Advice {
  // The most pressing first.
  enum Kind {
    invasion,
    undefended,
    armyFood,
    money,
    mutiny,
    ambition,
    calamity,
    hunger,
    disloyalty,
    noGovernor,
    idleArmies
  };
  Kind kind = invasion;
  City city;  // it is about a city, an officer, an army in the field, or else the whole faction
  Hero hero;
  std::string trouble, remedy;
  Army army = {};
  bool operator==(const Advice&) const = default;
};

std::vector<Advice> getAdvice(Influence faction);
