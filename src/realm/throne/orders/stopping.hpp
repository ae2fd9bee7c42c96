#pragma once
#include "realm/throne/orders/order.hpp"

// Whether a ruler may call off this timed process.
bool canBeStopped(Action action);

// 终止. What has been spent on it is lost. Goods on their way still arrive; troops turn back.
struct StopAction {
  Influence faction;
  Id action;

  std::string why() const;
  std::string apply() const;
};
