#include <gtest/gtest.h>

#include "realm/affairs/diplomacy/submission.hpp"
#include "realm/affairs/dynasty/promotion.hpp"
#include "realm/game/turn/unattended.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/faction/relations.hpp"
#include "simulate/plain_ruler.hpp"
#include "store/factions.hpp"
#include "store/turn_state.hpp"
#include "support/scenario.hpp"

TEST(Rise, WhoHoldsTheHeartlandAndKeepsThePeaceBecomesEmperor) {
  constexpr int patience = 12 * roundsPerYear;
  const auto story = newGame("Z36"_id, 1);
  const Influence player = story->player();
  story->switches.MakeThief = story->switches.AIMutiny = false;
  story->reference.attack_event.removeIf([](const auto&) { return true; });
  for (Influence other : getAllInfluence2Show(*story))
    if (isOfHeartland(other)) setSurrender(other, player, {});

  for (int round = 0; round < patience && player->StyleID != factionRank::emperor; ++round) {
    for (Influence other : getAllInfluence2Show(*story)) joinInLeague({player, other}, 100);
    giveOrders(*story);
    playUnattended(*story);
  }
  EXPECT_EQ(player->StyleID, factionRank::emperor);
  for (const RankDemand& demand : getRankDemands(player)) {
    EXPECT_TRUE(demand.isMet()) << demand.what << " " << demand.has;
  }
}
