#pragma once
#include "realm/affairs/battle/combatant.hpp"

// What a victory brings in, and what the faction pays for it.

// Who has won, and the city into whose treasury his rewards go.
struct Victor : Combatant {
  explicit Victor(const Combatant& winner);
  City purse;
};

// How an army shares a reward. The officers' shares leave the game. A city keeps its governor's share with its own.
struct RewardShares {
  double purse, leader, lieutenant, counsellor;
};
// His faction pays him, as far as it can; nothing without one.
void payReward(const Victor& victor, double reward, RewardShares shares);
void payForCaptures(const Victor& victor, double reward);

// Money and food taken from the beaten go to his faction.
void takeBooty(const Victor& victor, double money, double food);
// Those who have led him note that they ended the faction.
void honourLastBlow(const Victor& victor, Influence ended);
