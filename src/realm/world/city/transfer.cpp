#include "realm/world/city/transfer.hpp"

#include <algorithm>
#include <cmath>

#include "realm/world/city/garrison.hpp"

double moveGarrison(City from, City to, double men) {
  men = std::min<double>(men, from->ArmyCount);
  if (men <= 0 || from == to) return 0;
  const double moved = addToGarrison(to, men);
  from.edit().ArmyCount -= moved;
  return moved;
}

std::vector<double> shareOut(double pool, std::size_t receivers) {
  if (receivers == 0) return {};
  const double even = std::max(1.0, std::floor(pool / static_cast<double>(receivers)));
  std::vector<double> shares(receivers);
  for (double& share : shares) {
    share = std::min(even, pool);
    pool -= share;
  }
  shares.back() += pool;
  return shares;
}
