#pragma once
#include <string>
#include <vector>

#include "store/records.hpp"

// The sights of the map: walls, canals, roads, lairs and scenery. Which there are follows from what has been built.

struct Landmark {
  Id id;
  std::string name;
  MapPoint point;
  std::string look;    // the path of its picture; may be empty
  int level = 1;       // 1 to 8, after the city to which it belongs
  bool lower = false;  // lies under the others
  friend bool operator==(const Landmark&, const Landmark&) = default;
};

// Those that the player sees now, from north to south. `fullView` is his wish for more scenery. Which of the optional
// ones exist is drawn from `seed` alone: looking at the map leaves the realm's own chance untouched.
std::vector<Landmark> getLandmarks(const StoryInfo& story, bool fullView, std::uint64_t seed);
