// From the land and its places to the cells on which armies walk. The painter follows the same plan.
#pragma once
#include "builder/land/survey.hpp"

namespace builder {

struct LandPlan {
  Cells<Ground> ground;
  Matrix matrix;
  std::vector<Route> roads, footpaths;
};

// Mountains are closed but for the roads; rivers are roads for boats and walls between the crossings. A town in the
// mountains gets a footpath that leads to one side only, so that no range opens.
LandPlan planLand(const art::Geography&, const Ways&, const std::vector<Site>&);

// Marks all cells that an army can come to from `start` and that are not marked yet, and returns them.
std::vector<MoveCell> flood(const Matrix&, MoveCell start, Cells<bool>& reached);

}  // namespace builder
