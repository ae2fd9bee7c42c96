#pragma once
// The three to six large figures that a window shows before its details.
#include <string>
#include <vector>

#include "stage/pieces.hpp"

struct KeyFigure {
  std::string sign, label;
  double value = 0;
  std::string unit;
  double change = 0;  // shown with an arrow, unless it is 0
  bool warns = false;
};

// Side by side over the holder's width, in place of what it held.
void putKeyFigures(stage::Holder& holder, const std::vector<KeyFigure>& figures);
