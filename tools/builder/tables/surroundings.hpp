// What lies about a place: it decides the place's picture and the disasters that may come to it.
#pragma once
#include "art/land/geography.hpp"
#include "builder/land/cells.hpp"

namespace builder {

struct Surroundings {
  Surroundings(const art::Geography&, const Matrix&, MoveCell);

  const char* scenery() const;  // "sea", "river", "hills" or "plain"
  bool mayFlood() const;
  bool isCoastal() const;

  double toWater = HUGE_VAL, toShore = HUGE_VAL;  // map points to the nearest river or lake, and to the sea
  int closedCells = 0;                            // of nine near it
};

}  // namespace builder
