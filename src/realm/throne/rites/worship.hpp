#pragma once
// Holding a state sacrifice. Which there are, and what they take: realm/affairs/events/sacrifices.hpp.
#include "realm/affairs/events/sacrifices.hpp"
#include "realm/throne/rites/requirement.hpp"

// What it promises.
std::string getSacrificeIntro(const Sacrifice& sacrifice);
// Since it was last held, or since the game began.
int getDaysSinceSacrifice(const StoryInfo& story, const Sacrifice& sacrifice);
// Its offerings beside the faction's stock.
Requirements getOfferingsInStock(Influence faction, const Sacrifice& sacrifice);

// "" when it can be held now.
std::string whyNoSacrifice(Influence faction, const Sacrifice& sacrifice);
struct Blessing {
  std::string title, words;  // without a title the counsellor says it
};
// The caller has asked whyNoSacrifice.
Blessing holdSacrifice(Influence faction, const Sacrifice& sacrifice);
