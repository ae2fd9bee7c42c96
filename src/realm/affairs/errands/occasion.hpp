#pragma once
#include <span>
#include <string>

#include "store/records.hpp"

// What the consequences of encounters share. City and faction may be missing: what is written to them is then lost.

struct Occasion {
  Hero hero;
  Influence faction;
  City city;         // where he stands
  std::string note;  // follows the row's own words

  bool isOwnCity() const { return city && faction && city.influence() == faction; }
  // Where he stands, or else some city of his faction.
  City someCity() const;
  // The faction pays a city as much of it as it has; returns that.
  double pay(City payee, double most) const;
};

using Consequence = void (*)(Occasion&);
struct Consequences {
  Id code;
  Consequence yes = nullptr, no = nullptr;
};

// For the officer and his city; those that turn goods and land into each other; those that bring an officer.
std::span<const Consequences> getPlainConsequences();
std::span<const Consequences> getGoodsConsequences();
std::span<const Consequences> getNewcomerConsequences();
