// The land cell by cell, before any road is laid.
#pragma once
#include "builder/land/land_sources.hpp"

namespace builder {

struct Ground {
  // What ways.txt says of the cell. A gorge is a river through a ridge.
  enum Ruling { none, ridge, rapids, gorge, way, ford };

  bool isSea = false, isLake = false;
  int riverRank = 0;     // 0: none that carries boats
  double steepness = 0;  // 0 to about 1
  double metres = 0;
  Ruling ruling = none;

  bool isBarred() const { return ruling == ridge || ruling == rapids; }
};

Cells<Ground> survey(const art::Geography&, const Ways&);

}  // namespace builder
