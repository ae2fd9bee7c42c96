#pragma once
#include <optional>
#include <string>

#include "realm/world/army/orders.hpp"

// Sending an army where the player has pointed on the map.

// What he picked: a city, an army, a drawn route that may end at either, or a point.
struct PathChoice {
  Id city, army;
  Route path;
  bool attack = false;
  std::optional<MapPoint> point;
  bool operator==(const PathChoice&) const = default;
};

// The order that a choice amounts to, and what is said about it.
struct RouteOrder {
  std::string question;  // to be confirmed first; empty: no need
  std::string reply;     // the leader's, once it is given
  ArmyOrder task;
};

struct RouteVerdict {
  std::optional<RouteOrder> order;
  std::string refusal;  // without an order: why not, when there is anything to say
};

constexpr const char* routeChangedText = "主公，已遵指示更改前进路线！";
constexpr const char* noRouteText = "此路不通或路程太远。";
std::string getEntryQuestion(City city);

// For an army in a city the way begins there. Changes nothing.
RouteVerdict judgeRouteChange(Army army, const PathChoice& choice);
