/*
 * Measures once, on construction, how far a place is from water and shore and how much blocked
 * ground is about it. The questions asked later only compare these numbers with fixed limits.
 */
#include "builder/tables/surroundings.hpp"

namespace builder {

Surroundings::Surroundings(const art::Geography& geography, const Matrix& matrix, MoveCell cell) {
  constexpr double kInSight = 250, kLakeBank = 14;
  const art::P here = cornerOf(cell);
  for (const art::River& river : geography.rivers)
    for (size_t i = 0; i < river.course.size(); i++) {
      const art::P off = river.course[i] - here;
      // Skips points far off, so a place with no water near may keep an infinite distance. Half
      // the width is taken off to measure from the bank, and the result is negative within the
      // river.
      if (std::abs(off.x) < kInSight && std::abs(off.y) < kInSight)
        toWater = std::min(toWater, art::length(off) - river.widthAt(i) / 2);
    }
  for (const auto* rims : {&geography.lakes, &geography.marshes})
    for (const art::Path& rim : *rims) toWater = std::min(toWater, art::distanceToLine(here, rim) - kLakeBank);
  for (const auto* rims : {&geography.coasts, &geography.formerSeas})
    for (const art::Path& rim : *rims) toShore = std::min(toShore, art::distanceToLine(here, rim));
  // Of the cells around, those an even number of steps away both ways count: offsets -2, 0 and 2,
  // the place itself included.
  for (MoveCell near : around(cell, 2))
    closedCells += (near.x - cell.x) % 2 == 0 && (near.y - cell.y) % 2 == 0 && matrix[near] == terrain::blocked;
}

const char* Surroundings::scenery() const {
  // The order decides where several fit: 100 points from the shore and 20 from a river is "sea".
  return toShore < 170 ? "sea" : toWater < 70 ? "river" : closedCells > 2 ? "hills" : "plain";
}

bool Surroundings::mayFlood() const { return toWater < 150; }
bool Surroundings::isCoastal() const { return toShore < 190; }

}  // namespace builder
