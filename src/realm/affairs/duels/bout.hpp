#pragma once
#include "realm/affairs/duels/moves.hpp"

// Two duellists fight until one falls or quits, or the rounds are used up.

inline constexpr int ROUND_COUNT = 24;

struct DuelBout {
  Duellist &ours, &theirs;
  int round = 1;  // the next one
  bool isDrawn = false;

  bool isOver() const { return !ours.stands() || !theirs.stands(); }
};

// What one of the two has done in a round.
struct DuelDeed {
  DuelMove move;
  DuelValues values;
  bool hadGathered = false;
  double damage = 0;  // to the other
  double healing = 0, heartening = 0;
};
struct DuelExchange {
  DuelDeed ours, theirs;
};

// Both blows land together, so both can fall. A move that cannot be paid for is a plain attack. The round that ends the
// bout sets the statuses and counts win and loss.
DuelExchange playDuelRound(DuelBout& bout, DuelMove ours, DuelMove theirs);
// Against the computer's move.
DuelExchange playDuelRound(DuelBout& bout, DuelMove ours);
