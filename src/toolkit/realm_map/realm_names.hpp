#pragma once
// Where on a map the names of the factions have room.
#include <functional>
#include <vector>

#include "base/id.hpp"

struct NamePlace {
  Id holder;
  double x = 0, y = 0;  // the point deepest in it
  double area = 0;
};

// One for each stretch of land in a picture of that size, the largest first.
std::vector<NamePlace> findNamePlaces(double w, double h, const std::function<Id(double x, double y)>& holderAt);
