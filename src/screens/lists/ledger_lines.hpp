#pragma once
// The turn's ledgers as the player reads them: with names, and with a minus before what was spent.
#include <string>
#include <vector>

#include "store/records.hpp"

struct LedgerLine {
  std::string name, note;
  double amount = 0;
  Id city, army;  // where it arose, if anywhere
};
using LedgerLines = std::vector<LedgerLine>;

/// A line for each category that has moved, the greatest gain first.
LedgerLines getMoneyLines(const StoryInfo& story);
LedgerLines getFoodLines(const StoryInfo& story);
/// The single items behind them; `note` names the category.
LedgerLines getMoneyItems(const StoryInfo& story);
LedgerLines getFoodItems(const StoryInfo& story);

double getBalance(const LedgerLines& lines);
