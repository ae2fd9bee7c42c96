#include "screens/lists/ledger_lines.hpp"

#include <algorithm>
#include <cmath>

#include "base/lists.hpp"
#include "store/news.hpp"
#include "store/story.hpp"

namespace {

LedgerLines ordered(LedgerLines lines) {
  std::erase_if(lines, [](const LedgerLine& line) { return std::abs(line.amount) < 1; });
  std::ranges::stable_sort(lines, std::greater(),
                           [](const LedgerLine& line) { return std::pair(line.amount > 0, std::abs(line.amount)); });
  return lines;
}

}  // namespace

LedgerLines getMoneyLines(const StoryInfo& story) { return ordered(story.news.ledgers.money.sums); }
LedgerLines getFoodLines(const StoryInfo& story) { return ordered(story.news.ledgers.food.sums); }
LedgerLines getMoneyItems(const StoryInfo& story) { return ordered(story.news.ledgers.money.items); }
LedgerLines getFoodItems(const StoryInfo& story) { return ordered(story.news.ledgers.food.items); }

double getBalance(const LedgerLines& lines) {
  return sumOf(lines, [](const LedgerLine& line) { return line.amount; });
}
