#pragma once
#include "store/records.hpp"

// A rich lord who would try everything: once a year he gives each order that starts a timed process, from a city that
// can, with what the order itself offers first.
class EagerLord {
 public:
  // Once a round, while his officers are idle.
  void giveOrders(Influence faction);

 private:
  std::vector<bool> given_;
};
