#include "realm/world/city/treasury.hpp"

#include <cmath>

#include "base/lists.hpp"

double sumOfTreasuries(const std::vector<City>& cities) {
  return sumOf(cities, [](City city) { return city->extra.money; });
}

double drawFromTreasuries(const std::vector<City>& payers, double amount, double wealth) {
  double left = amount;
  for (City city : payers) {
    const double share =
        std::min<double>({left, city->extra.money, roundHalfUp(amount * city->extra.money / std::max(1.0, wealth))});
    city.edit().extra.money -= share;
    left -= share;
  }
  return amount - left;
}
