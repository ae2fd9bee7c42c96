#pragma once
#include "realm/affairs/errands/errands.hpp"
#include "realm/throne/orders/order.hpp"

// Sends officials on an errand in a city, or in a small place around it.
struct CityExplore {
  static constexpr int mostOfficers = 10;
  static constexpr std::array errands{Errand::treasure, Errand::gold, Errand::extortion, Errand::visit, Errand::goods};

  City city;
  int kind = 0;  // its place among `errands`
  std::vector<Hero> officers;

  Errand errand() const { return errands.at(static_cast<std::size_t>(kind)); }
  // The unused officials of the place, or else those of its sub-region's capital.
  std::vector<Hero> candidates() const;

  std::string why() const;
  std::string apply() const;
};
