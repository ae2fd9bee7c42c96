#pragma once
// The turn's ledgers in the order in which the player reads them: the greatest gain first, then the greatest cost.
#include "store/ledger.hpp"
#include "store/records.hpp"

LedgerLines getMoneyLines(const StoryInfo& story);
LedgerLines getFoodLines(const StoryInfo& story);
LedgerLines getMoneyItems(const StoryInfo& story);
LedgerLines getFoodItems(const StoryInfo& story);

double getBalance(const LedgerLines& lines);
