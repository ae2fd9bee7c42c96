#pragma once
#include <span>

#include "store/records.hpp"

struct MoneyAccount;

// What the player's treasury earns and spends of itself: each thing once. The turn settles by this list what falls due,
// and the forecast reads the same entries. A new tax is one more.

enum class Due { everyRound, everyMonth, everySeason, everyYear, once };

struct BudgetEntry {
  const MoneyAccount& account;  // under which it is booked
  Due due;
  double (*sum)(Influence);    // what it would bring now, each time: less than 0 for a cost
  void (*settle)(Influence);   // moves the money and books it
  const char* note = nullptr;  // in the forecast; else what `describe` says, or the account
  std::string (*describe)(Influence) = nullptr;
  const char* name = nullptr;  // of its line there; else the account's, which its entries share
};
// How entries are settled that armies, cities and works see to themselves, when it is their turn.
inline constexpr void (*inItsStep)(Influence) = nullptr;

std::span<const BudgetEntry> getBudget();

// What falls due to and from the faction now, in the order of the list.
void settleBudget(Influence faction, Due due);
// The month's money: taxes come in, officers and the player's workers are paid.
void refreshMoney(Influence faction);
