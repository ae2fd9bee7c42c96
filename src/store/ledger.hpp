#pragma once
#include <string>
#include <vector>

#include "base/id.hpp"

struct LedgerLine {
  std::string name, note;
  double amount = 0;  // negative for what was spent
  Id city, army;      // where it arose, if anywhere
};
using LedgerLines = std::vector<LedgerLine>;

struct Ledger {
  LedgerLines sums;   // for each category a line of what came in, and one of what went out
  LedgerLines items;  // single items behind them
};

// What the player earned and spent in the turn. Rules write it through realm/world/common/ledgers.hpp.
struct Ledgers {
  Ledger money, food;
};
