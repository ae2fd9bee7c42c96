// The stored routes. They spare the computer's lords the search for a way.
#pragma once
#include "builder/land/cells.hpp"
#include "builder/sources/place_lines.hpp"
#include "builder/tables/tables.hpp"

namespace builder {

struct RouteEnds {
  std::string id;  // the two places' IDs, joined
  MoveCell start, end;
};

// Between seats and planned forts: all that are near each other, each with its capital, every capital with the greatest
// three, and where raids go. Sorted by ID.
std::vector<RouteEnds> wantedRoutes(const Tables&, const std::vector<PlannedPlace>&);

// The row of the table `path` as a line of JSON, found by the game's own search; "" when there is no way or it is too long.
std::string routeLine(const RouteEnds&, const Matrix&);

}  // namespace builder
