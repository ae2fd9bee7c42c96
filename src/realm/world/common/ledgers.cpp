#include "realm/world/common/ledgers.hpp"

#include <algorithm>
#include <cmath>

#include "base/lists.hpp"
#include "realm/world/faction/faction.hpp"
#include "store/news.hpp"
#include "store/story.hpp"

namespace {

double signOf(const LedgerAccount& account) { return account.sense == LedgerAccount::cost ? -1 : 1; }

// What comes in and what goes out are never set off against each other: the sums would else differ from their items.
void addTo(LedgerLines& lines, LedgerLine line) {
  const auto same = std::ranges::find_if(lines, [&](const LedgerLine& other) {
    return other.city == line.city && other.army == line.army && other.name == line.name && other.note == line.note &&
           (other.amount > 0) == (line.amount > 0);
  });
  if (same == lines.end()) lines.push_back(std::move(line));
  else same->amount += line.amount;
}

std::string nameOf(const StoryInfo& story, const LedgerItem& item) {
  if (!item.name.empty()) return item.name;
  if (item.army) return story.armies[item.army]->Name;
  return item.city ? story.cities[item.city].Name() : "";
}

void book(Influence faction, Ledger Ledgers::*which, const LedgerAccount& account, double amount,
          const LedgerItem& item) {
  const double change = signOf(account) * std::trunc(amount);
  if (change == 0 || !isInfluence2Player(faction)) return;
  Ledger& ledger = faction.story().news.ledgers.*which;
  addTo(ledger.sums, {account.name, account.note, change});
  std::string name = nameOf(faction.story(), item);
  if (name.empty()) return addTo(ledger.items, {account.name, account.note, change});
  const std::string note = item.note.empty() ? account.name : account.name + (" · " + item.note);
  addTo(ledger.items, {std::move(name), note, change, item.city, item.army});
}

double sumUnder(const Ledger& ledger, const LedgerAccount& account) {
  return signOf(account) *
         sumOf(ledger.sums, [&](const LedgerLine& line) { return line.name == account.name ? line.amount : 0; });
}

}  // namespace

double settleMoney(Influence faction, const MoneyAccount& account, double amount, const LedgerItem& item) {
  if (!faction) return 0;
  const double before = faction->Money;
  setMoney(faction, signOf(account) * amount);
  const double moved = signOf(account) * (faction->Money - before);
  addUseMoney(faction, account, moved, item);
  return moved;
}

double settleFood(Influence faction, const FoodAccount& account, double amount, const LedgerItem& item) {
  if (!faction) return 0;
  const double before = faction->Food;
  setFood(faction, signOf(account) * amount);
  const double moved = signOf(account) * (faction->Food - before);
  addUseFood(faction, account, moved, item);
  return moved;
}

void addUseMoney(Influence faction, const MoneyAccount& account, double amount, const LedgerItem& item) {
  book(faction, &Ledgers::money, account, amount, item);
}

void addUseFood(Influence faction, const FoodAccount& account, double amount, const LedgerItem& item) {
  book(faction, &Ledgers::food, account, amount, item);
}

double getBookedMoney(const StoryInfo& story, const MoneyAccount& account) {
  return sumUnder(story.news.ledgers.money, account);
}

double getBookedFood(const StoryInfo& story, const FoodAccount& account) {
  return sumUnder(story.news.ledgers.food, account);
}

void clearMoneyAndFood(StoryInfo& story) { story.news.ledgers = {}; }
