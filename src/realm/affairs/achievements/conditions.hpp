#pragma once
#include <string>
#include <vector>

#include "realm/affairs/achievements/measures.hpp"

// How far a faction has come with the condition of one of its scenario's own tiers.

// One thing that is asked for: a city to hold, a rival to end, a number to reach.
struct Milestone {
  std::string name;
  double have = 0, need = 1;
  std::vector<std::string> lacking = {};  // of a region: the capitals that others hold
  bool isMet() const { return need > 0 && have >= need; }
};

struct Verdict {
  double percent = 0;  // 0 to 100
  std::vector<Milestone> milestones;
};

Verdict judgeCondition(const FactionMeasures& measures, const Json& condition);
