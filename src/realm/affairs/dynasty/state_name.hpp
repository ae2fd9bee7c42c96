#pragma once
#include <string>
#include <vector>

#include "store/records.hpp"

// A state is named after a province that it holds whole, or as its campaign would have it, in a style of its rank: 汉 and
// 王朝.
struct StateNames {
  std::vector<std::string> provinces, states, styles;  // each once
};
StateNames getStateNames(Influence faction);
// Its flags show the first character. An empty name changes nothing and gives false.
bool setStateName(Influence faction, const std::string& name);
