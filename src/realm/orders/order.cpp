#include "realm/orders/order.hpp"

#include "realm/faction/resources.hpp"

std::string whyRefused(const Command& command, const Order& order) {
  if (std::string own = command.why ? command.why(order) : ""; !own.empty()) return own;
  if (!command.price) return "";
  const Price price = command.price(order);
  const Influence payer = order.city.influence();
  if (price.money > payer->Money) return "金钱不足。";
  if (price.food > payer->Food) return "军粮不足。";
  for (const auto& [good, count] : price.goods)
    if (count > getInfluenceResource2Name(payer, good)) return good.text() + "资源不足。";
  return "";
}

Outcome carryOut(const Command& command, Order order) {
  if (std::string refusal = whyRefused(command, order); !refusal.empty()) return {false, refusal};
  return {true, command.apply(order)};
}
