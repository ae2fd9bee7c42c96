#pragma once
// The works that span the realm.
#include "realm/throne/orders/order.hpp"

struct ExpressWayRow;

// 修建长城: it is paid for round by round.
struct GreatWallOrder {
  Influence faction;

  Stock materials() const;  // of a round
  std::string why() const;
  Price price() const;
  std::string apply() const;
};

// 修建驰道
struct ExpressWayOrder {
  Influence faction;
  const ExpressWayRow* way = nullptr;

  std::string why() const;
  Price price() const;
  std::string apply() const;
};
// The work on that way, while it lasts.
Action findExpressWayWork(const StoryInfo& story, Id way);
