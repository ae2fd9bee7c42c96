#include <gmock/gmock.h>

#include "realm/audience/court_duel.hpp"
#include "realm/audience/hearing.hpp"
#include "realm/city/owner.hpp"
#include "realm/court/sittings.hpp"
#include "realm/diplomacy/relations.hpp"
#include "realm/diplomacy/submission.hpp"
#include "realm/faction/faction.hpp"
#include "realm/turn/unattended.hpp"
#include "store/factions.hpp"
#include "store/turn_state.hpp"
#include "support/scenario.hpp"

namespace {

constexpr Id xianyang = "C001"_id;

TEST(ShippedCourt, ADuelBringsItsStrangerOnlyWhenItBeginsAndPaysOnce) {
  const auto story = newGame("Z36"_id, 1);
  const Influence player = story->player();
  const City seat = story->cities[xianyang];
  setInfluence(seat, player->ID);
  story->config->GameRound = -7431;
  EXPECT_FALSE(beginCourtDuel(seat));
  EXPECT_FALSE(story->heroes["K901"_id]);

  for (Hero hero : getInfluenceHero(player)) hero.Position(xianyang);
  std::optional<CourtDuel> duel = beginCourtDuel(seat);
  ASSERT_TRUE(duel);
  EXPECT_EQ(duel->series.theirs.at(0).hero, story->heroes["K901"_id]);
  duel->series.theirs[0].status = DuelStatus::fallen;
  const double money = player->Money;
  EXPECT_TRUE(settleCourtDuel(player, duel->event, duel->series, false));
  EXPECT_FALSE(settleCourtDuel(player, duel->event, duel->series, false));
  EXPECT_EQ(player->Money, money + 200000);
  EXPECT_FALSE(beginCourtDuel(seat));
}

// He keeps the peace, and grants only the relief of famines.
TEST(ShippedCourt, WhoWinsTheEmperorMayMoveADecreeWithinAFewYears) {
  constexpr int patience = 5 * roundsPerYear, famineRelief = 4;
  const auto story = newGame("Z36"_id, 1);
  const Influence player = story->player();
  const City seat = story->cities[xianyang];
  story->switches.MakeThief = story->switches.AIMutiny = false;
  story->reference.attack_event.removeIf([](const auto&) { return true; });
  setSurrender(story->influences["Z1"_id], player, {});
  for (Influence other : getAllInfluence2Show(*story)) setInfluenceLeague(player, other->ID, 0, Tie::league, patience);

  for (int round = 0; round < patience; ++round) {
    player.Leader().Position(xianyang);
    playUnattended(*story);
    if (!whyNoAudience(seat).empty()) continue;
    Audience audience = beginAudience(seat, {});
    if (whyNotMove(audience, DecreeKind::reward).words.empty()) return;
    for (CourtEntry* lord : getWaiting(audience, false))
      if (lord->option == famineRelief) answerAtCourt(audience, *lord, true);
  }
  FAIL() << "his standing is only " << getCourtStanding(player);
}

}  // namespace
