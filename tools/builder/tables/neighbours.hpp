#pragma once
#include "builder/sources/place_lines.hpp"
#include "builder/tables/tables.hpp"

namespace builder {

// Sets NearCity in the rows, which stand in the order of their lines. A seat has those that its line names, those that
// name it, and some towns, whose people help in its great works; any other place has the two nearest seats.
// A pass also learns which city it guards.
void linkNeighbours(Rows&, const std::vector<PlaceLine>&, const std::vector<PlannedPlace>&);

}  // namespace builder
