#pragma once
// Commands that need no form, only a yes.
#include "toolkit/global/messages.hpp"
#include "toolkit/orders/order_form.hpp"

// Tells the player the reason, if there is one.
inline bool refuses(const std::string& reason) {
  if (!reason.empty()) alert(reason);
  return !reason.empty();
}

// Says why it is refused, or puts its question() and gives it.
template <class Order> void askAndGive(Order order, PlayedGame game) {
  if (!refuses(whyRefused(order))) confirm(order.question(), [order, game] { giveCommand(order, game); });
}
