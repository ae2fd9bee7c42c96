#pragma once
#include "realm/orders/order.hpp"

// Whether a ruler may call off this timed process.
bool canBeStopped(Action action);

// 终止. What has been spent on it is lost; goods and men that are on their way still arrive.
struct StopAction {
  Influence faction;
  Id action;

  std::string why() const;
  std::string apply() const;
};
