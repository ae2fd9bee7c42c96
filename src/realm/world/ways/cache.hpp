#pragma once
#include <cstdint>
#include <unordered_map>

#include "base/flat_map.hpp"
#include "realm/world/ways/nearest.hpp"
#include "realm/world/ways/search.hpp"

struct PathRow;

// What the ways remember between requests. It only saves time: every answer is the same with an empty cache.
struct WayCache {
  AStar search;
  std::unordered_map<std::uint64_t, Route> searched;  // by both ends and the limit

  struct StoredWay {
    const PathRow* row = nullptr;
    bool isReversed = false;
  };
  FlatMap<std::uint64_t, StoredWay> stored;  // by both cities

  std::vector<std::vector<PlacedCity>> citiesOfTile;
  std::pair<std::size_t, std::size_t> citiesFiled;  // how many there were, and ever had been, when they were filed
};

WayCache& wayCache(const StoryInfo& story);
