#pragma once
// Armies that crowd one spot are shown beside each other, as near to it as there is room. All is in map points.
#include <optional>
#include <vector>

#include "art/brush/path.hpp"
#include "stage/geometry.hpp"

struct Stander {
  art::P point;
  stage::Box room;              // what it covers, around the point on which it stands
  std::optional<art::P> enemy;  // it keeps its distance from him: besiegers close into a ring
  art::P aside;                 // where it stood before, which it is loath to leave; afterwards, where it is to stand
};

// The first have first choice. `taken` is ground on which nobody is to stand; they look for room in steps of `stride`.
void findElbowRoom(std::vector<Stander>& standers, const std::vector<stage::Box>& taken, double stride);
