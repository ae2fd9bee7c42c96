#pragma once
// A few words beside the thing that the pointer rests on.
#include <functional>
#include <string>

#include "stage/node.hpp"

struct Tip {
  std::string title, text;  // rich
};

// For a piece of a window. The tip goes when the pointer leaves or presses, and never takes a tap itself.
void addTip(stage::Node& piece, std::function<Tip()> tip, double delayMs = 600);
