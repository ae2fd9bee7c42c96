// The checks that are written down in content/checks, beyond what the store's own fields refuse.
#pragma once
#include "builder/tables/tables.hpp"

namespace builder {

// checks/values.txt: what may not be empty, ranges, choices and references. Also that no ID stands twice.
void checkValues(const Content&, const Tables&, Faults&);
// checks/named.txt: the rows that the rules name by their IDs.
void checkNamedRows(const Content&, const Tables&, Faults&);

// Whether a reference may name this row although only play will make it: checks/later.txt.
class LaterRows {
 public:
  explicit LaterRows(const Content& content) : lines(content.lines("checks/later.txt")) {}
  bool has(const std::string& table, const std::string& id) const;

 private:
  std::vector<Line> lines;
};

}  // namespace builder
