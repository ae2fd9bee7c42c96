// The lines of content/scenario/places: one a place, below the line of its area. docs/content.md tells their words.
#pragma once
#include "builder/sources/content.hpp"

namespace builder {

// What a city's line may set up beside it on the map, each a property whose value is a cell.
inline const std::vector<std::string> kOutworks = {"height", "tower", "rampart"};

struct PlaceLine {
  std::string id, name, kind;
  MoveCell cell;
  Line line, area;

  // A city, pass or port: it has a governor, neighbours and a district.
  bool isSeat() const;
  const std::string& areaId() const { return area[1]; }
  // A property of its own line, or else of its area's.
  std::string inherited(const std::string& property, const std::string& otherwise = "") const {
    return line.text(property, area.text(property, otherwise));
  }
};

// In the order of their IDs' numbers.
std::vector<PlaceLine> readPlaceLines(const Content&);
// C9 before C10, and C10-2 between C10 and C11.
bool isIdBefore(const std::string& first, const std::string& second);

// A place that a great work or a post road will found.
struct PlannedPlace {
  std::string id, name, look, where;
  MoveCell cell;
};
std::vector<PlannedPlace> readPlannedPlaces(const Content&);

}  // namespace builder
