#pragma once
#include <algorithm>
#include <string>
#include <vector>

// One of the things that an undertaking asks for, beside what the faction has of it.
struct Requirement {
  std::string label;  // of a good: its name
  double needed = 0, held = 0;
  std::string neededWords = "", heldWords = "";  // where figures would not tell

  bool isMet() const { return held >= needed; }
};
using Requirements = std::vector<Requirement>;

inline bool areAllMet(const Requirements& all) { return std::ranges::all_of(all, &Requirement::isMet); }
