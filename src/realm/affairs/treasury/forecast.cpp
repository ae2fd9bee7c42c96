#include "realm/affairs/treasury/forecast.hpp"

#include "base/lists.hpp"
#include "realm/affairs/actions/loans.hpp"
#include "realm/affairs/treasury/budget.hpp"
#include "realm/world/common/ledgers.hpp"

namespace {

std::string getNote(const BudgetEntry& entry, Influence faction) {
  if (entry.describe) return entry.describe(faction);
  return entry.note ? entry.note : entry.account.note;
}

double timesAMonth(Due due) {
  switch (due) {
    case Due::everyRound: return roundsPerMonth;
    case Due::everySeason: return 1. * roundsPerMonth / roundsPerSeason;
    case Due::everyYear: return 1. * roundsPerMonth / roundsPerYear;
    default: return 1;
  }
}

// Without the debts that are paid once.
LedgerLines forecastOrdinaryMonth(Influence faction) {
  LedgerLines lines = forecastMoney(faction);
  std::erase_if(lines, [](const LedgerLine& line) { return line.name == dueToLords; });
  return lines;
}

}  // namespace

LedgerLines forecastMoney(Influence faction) {
  LedgerLines lines;
  for (const BudgetEntry& entry : getBudget()) {
    const char* name = entry.name ? entry.name : entry.account.name;
    auto line = std::ranges::find(lines, name, &LedgerLine::name);
    if (line == lines.end()) line = lines.insert(line, {name, getNote(entry, faction), 0});
    line->amount += timesAMonth(entry.due) * entry.sum(faction);
  }
  return lines;
}

double getMonthsBalance(Influence faction) {
  return sumOf(forecastOrdinaryMonth(faction), [](const LedgerLine& line) { return line.amount; });
}

double getIdleMoney(Influence faction) {
  constexpr double months = 6;
  const double expenses =
      -sumOf(forecastOrdinaryMonth(faction), [](const LedgerLine& line) { return std::min(0., line.amount); });
  return std::max(0., faction->Money - getRepayments(faction) - months * expenses);
}
