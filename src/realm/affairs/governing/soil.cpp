#include "realm/affairs/governing/soil.hpp"

#include <algorithm>

#include "base/numbers.hpp"

void refreshCityEarth(City city) {
  constexpr double mostInAMonth = 0.03;
  if (!city.isMatchCityLook(Look::mainCity) || city->extra.earth >= 1) return;
  const double fallow = 0.05 * (city->Area - city->NormalSoldier) / std::max<double>(1, city->People);
  city.edit().extra.earth = roundTo(city->extra.earth + std::min(mostInAMonth, fallow * fallow), 3);
}
