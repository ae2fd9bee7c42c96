#pragma once
#include <optional>
#include <string>
#include <vector>

#include "store/records.hpp"

// 比武大会: a faction's eight strongest fight a knock-out, and it takes the bets of its cities on champion and runner-up.

inline constexpr double lowestOdds = 2, highestOdds = 9;

struct Entrant {
  Hero hero;
  double strength = 0;
  double fst_rate = lowestOdds, sec_rate = lowestOdds;  // the odds that he comes first, and second
  int wins = 0;
  bool over = false;  // he is beaten
};

struct Tournament {
  static constexpr int stages = 3;

  Influence faction;
  std::vector<Entrant> entrants;  // in the order of the bracket
  double wealth = 0;              // of the betting cities, when it began
  double baseStake = 0;
  int stage = 0;  // of the next bout: the wins that its two fighters have

  bool isOver() const { return stage == stages; }
  bool takesNewOdds() const { return stage == 0; }
};

// None with fewer than eight fit officers.
std::optional<Tournament> drawTournament(Influence faction);

// ---- the bets

struct Wager {
  double stake = 0, payout = 0;
};
Wager getChampionWager(const Tournament& tournament, const Entrant& entrant);
Wager getRunnerUpWager(const Tournament& tournament, const Entrant& entrant);

struct WagerTotals {
  double stakes = 0;
  double lost = 0;  // staked on those who are beaten
  double dearestPayout = 0;
};
WagerTotals getWagerTotals(const Tournament& tournament);

// ---- the bouts, until it is over

// The places in the bracket of the two who fight next.
std::pair<std::size_t, std::size_t> getNextPair(const Tournament& tournament);

struct TournamentBout {
  Hero first, second, winner;
  double merit = 0;
  std::string report;
};
TournamentBout fightNextBout(Tournament& tournament);

// Once, when it is over: stakes and payouts change hands, and the year's tournament is held. Returns the announcement.
std::string settleTournament(const Tournament& tournament);
