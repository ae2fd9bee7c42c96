#include "base/random.hpp"

#include <algorithm>

#include "base/numbers.hpp"

double Random::randomNumber(double low, double high) {
  const double drawn = low + roundHalfUp(unit() * (high - low));
  return std::max(low, std::min(drawn, high));
}
