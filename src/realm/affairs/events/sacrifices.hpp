#pragma once
#include <span>

#include "realm/affairs/events/misfortunes.hpp"

// The six state sacrifices, and what comes of neglecting them. When each was held: realm/world/common/game_rules.hpp.

struct Sacrifice {
  Id code;
  const char* name;
  int month;
  Id temple;
  std::array<double, 7> rates;  // of the seven offerings
  std::vector<Misfortune> misfortunes;
};
std::span<const Sacrifice> getSacrifices();

// The goods that it takes: more for a populous realm, fewer with able officers of the rites.
Stock getOfferings(Influence faction, const Sacrifice& sacrifice);

// Those that the player could have held when their month last came, and did not.
std::vector<const Sacrifice*> getOverdueSacrifices(const StoryInfo& story);
// Every turn: while one is overdue, there is an even chance of one of its misfortunes.
void doInfluenceSacrifice(StoryInfo& story);
