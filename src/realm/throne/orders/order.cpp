#include "realm/throne/orders/order.hpp"

#include "realm/world/faction/resources.hpp"

namespace {

// What is spent is a negative amount under a category of gains.
double spent(const LedgerAccount& account, double amount) {
  return account.sense == LedgerAccount::cost ? amount : -amount;
}

void take(const Price& price, Influence payer) {
  if (price.money > 0)
    settleMoney(payer, *price.account, spent(*price.account, price.money), {.city = price.payee->ID});
  if (price.food > 0) settleFood(payer, *price.foodAccount, spent(*price.foodAccount, price.food));
  price.payee.edit().extra.money += price.money;
  useInfluenceResource2Names(payer, price.goods);
}

}  // namespace

std::string whyRefused(const Command& command) {
  if (const std::string own = command.why(); !own.empty()) return own;
  const Price price = command.price();
  const Influence payer = command.payer();
  if (price.money > payer->Money) return "金钱不足。";
  if (price.food > payer->Food) return "军粮不足。";
  if (const Id good = getLackingResource(payer, price.goods)) return good.text() + "资源不足。";
  return "";
}

Outcome carryOut(const Command& command) {
  if (std::string refusal = whyRefused(command); !refusal.empty()) return {false, refusal};
  take(command.price(), command.payer());
  return {true, command.apply()};
}
