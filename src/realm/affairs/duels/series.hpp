#pragma once
#include <optional>
#include <string>
#include <vector>

#include "realm/affairs/battle/combatant.hpp"
#include "realm/world/officer/duellist.hpp"

// A series of bouts between the player's officers and others: who takes part, who is next, and what comes of it.

struct DuelSeries {
  std::vector<Duellist> ours, theirs;
  int scene = 1;
  bool isOurChallenge = true;
  bool isRefused = false;
};

// ---- who takes part; none when a side has nobody

// Whether both sides would have somebody.
bool answersChallenge(Combatant target, Army challenger);
// The best six of each faction within the challenger's reach.
std::optional<DuelSeries> gatherDuellists(Army challenger, Combatant target, bool isOurChallenge);
std::optional<DuelSeries> pairDuellists(Hero hero, Hero foe, double morale, double foesMorale, int scene);

// ---- from bout to bout

int countStanding(const std::vector<Duellist>& side);
bool isDecided(const DuelSeries& series);
// Puts the freshest of the other side first: the first who stands fights next.
void lineUpFoes(DuelSeries& series);
// The place of the first who stands; there must be one.
std::size_t firstStanding(const std::vector<Duellist>& side);
// The player sends nobody out, which ends the series.
void refuseDuel(DuelSeries& series);

// ---- what comes of it. The texts are what the player is told, "" for nothing.

// The army of the first of these loses morale, for shunning the fight.
std::string shunDuel(const std::vector<Duellist>& ours);
// After a challenge: strength, records, wounds and the armies' morale.
std::string settleChallenge(const DuelSeries& series);
// Adds wins and losses to the officers' records, and nothing else.
void recordBouts(const std::vector<Duellist>& side);
DuelOutcome getDuelOutcome(const DuelSeries& series);
