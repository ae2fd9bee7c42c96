// The roads between neighbouring cities, passes and ports.
#pragma once
#include "builder/land/survey.hpp"

namespace builder {

// The shortest first, so that longer ones share them. A road shuns mountains, never enters closed ground, and crosses a
// river only at a ford, on a way or beside a city.
std::vector<Route> layRoads(const Cells<Ground>&, const std::vector<Site>&);

// The same network with every stretch once and without small loops, for drawing.
std::vector<Route> withoutRepeats(const std::vector<Route>&);

}  // namespace builder
