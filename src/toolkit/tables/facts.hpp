#pragma once
// Details: labels with their values, in groups under headings. A tab of the table window, or a part of any other.
#include <vector>

#include "stage/scroll.hpp"
#include "toolkit/tables/column.hpp"

struct Fact {
  Fact(std::string label, TableCell value, std::function<void()> open = {});
  Fact(std::string label, std::string value, std::function<void()> open = {});
  Fact(std::string label, double value, std::function<void()> open = {});
  std::string label;
  TableCell value;
  std::function<void()> open;  // makes it a button with an arrow
};

struct FactGroup {
  std::string heading;
  std::vector<Fact> facts;
  std::string prose;  // rich; under the facts, over the whole width
  int columns = 0;    // 0: as many as suit the width
};

// Fills a <scroll>, in place of what it held. Groups without facts and prose are left out.
void putFacts(stage::EasingAction& scroll, const std::vector<FactGroup>& groups);
