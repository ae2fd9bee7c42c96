#include "realm/affairs/diplomacy/payments.hpp"

#include <cmath>

double payMoney(Influence from, Influence to, const MoneyAccount& account, double amount) {
  const double paid = std::abs(settleMoney(from, account, -amount, {.name = "付与" + to->InfluenceName}));
  settleMoney(to, account, paid, {.name = from->InfluenceName});
  return paid;
}

double payFood(Influence from, Influence to, const FoodAccount& account, double amount) {
  const double paid = std::abs(settleFood(from, account, -amount, {.name = "付与" + to->InfluenceName}));
  settleFood(to, account, paid, {.name = from->InfluenceName});
  return paid;
}
