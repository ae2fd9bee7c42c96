#pragma once
#include "realm/world/common/ledgers.hpp"

// One faction pays another as much of the amount as it has, which is returned. The account must be one that goes both
// ways: the player finds the other's name among its details.
double payMoney(Influence from, Influence to, const MoneyAccount& account, double amount);
double payFood(Influence from, Influence to, const FoodAccount& account, double amount);
