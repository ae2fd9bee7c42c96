#pragma once
#include <optional>
#include <string>
#include <vector>

#include "store/records.hpp"

// The ships of a trade line that are under way.
struct Fleet {
  Id voyage, line;  // the timed process, and the route that it sails
  City port;
  MapPoint point;
  std::optional<MapPoint> next;  // of its way
  std::string name;              // after its captain; empty when he, or the line, is gone
};

std::vector<Fleet> getFleets(const StoryInfo& story);
