#include <gmock/gmock.h>

#include "realm/affairs/court/halls.hpp"
#include "realm/affairs/court/sittings.hpp"
#include "realm/affairs/diplomacy/submission.hpp"
#include "realm/affairs/governing/owner.hpp"
#include "realm/game/turn/unattended.hpp"
#include "realm/throne/audience/court_duel.hpp"
#include "realm/throne/audience/hearing.hpp"
#include "realm/throne/city/palace.hpp"
#include "realm/throne/decrees/decree.hpp"
#include "realm/world/city/palace.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/relations.hpp"
#include "store/factions.hpp"
#include "store/turn_state.hpp"
#include "support/motions.hpp"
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

// He has taken 咸阳, and the emperor with it. He keeps the peace, and grants every lord's petition.
struct Regency {
  explicit Regency(std::uint64_t seed) : story(newGame("Z36"_id, seed)) {
    story->switches.MakeThief = false;
    story->reference.attack_event.removeIf([](const auto&) { return true; });
    submit("Z1"_id);
  }

  void submit(Id lord) { setSurrender(story->influences[lord], player, {}); }

  // Ends the turn, and goes to court if there is an audience.
  void holdAudience(const std::function<void(const Audience&)>& moveDecrees) {
    for (Influence other : getAllInfluence2Show(*story))
      setInfluenceLeague(player, other->ID, 0, Tie::league, roundsPerYear);
    player.Leader().Position(xianyang);
    playUnattended(*story);
    if (!whyNoAudience(seat).empty()) return;
    Audience audience = beginAudience(seat, getFreeOfficers(player));
    moveDecrees(audience);
    for (CourtEntry* lord : getWaiting(audience, false)) answerAtCourt(audience, *lord, true);
  }

  const std::unique_ptr<StoryInfo> story;
  const Influence player = story->player();
  const City seat = story->cities[xianyang];
};

TEST(Regent, MayMoveADecreeWithinAFewYears) {
  Regency court(1);
  bool mayMove = false;
  for (int round = 0; round < 5 * roundsPerYear && !mayMove; ++round)
    court.holdAudience(
        [&](const Audience& audience) { mayMove = whyNotMove(audience, DecreeKind::reward).words.empty(); });
  EXPECT_TRUE(mayMove) << "his standing is only " << getCourtStanding(court.player);
}

// One realm may lack the weak neighbours that a decree needs: what he misses there he finds in the next.
TEST(Regent, AsMasterOfHalfTheRealmFindsAUseForEveryDecreeAndEdict) {
  constexpr int patience = 10 * roundsPerYear, highestNeeded = 4;
  std::set<std::string> passed;
  for (std::uint64_t seed = 1; seed <= 3 && passed.size() < 10 + 12; ++seed) {
    Regency court(seed);
    for (Id neighbour : {"Z3"_id, "Z7"_id, "Z8"_id}) court.submit(neighbour);
    for (int round = 0; round < patience && passed.size() < 10 + 12; ++round) {
      for (Hall hall : {Hall::chengming, Hall::ziwei, Hall::dongming})
        if (getHallLevel(getPalace(court.seat), hall) < highestNeeded &&
            carryOut(HallExtension{getPalace(court.seat), hall}).done)
          break;
      court.holdAudience([&](const Audience& audience) {
        for (const Motion& motion : listMotions(audience)) {
          const std::string name = describeDecree(motion).title;
          if (!passed.contains(name) && whyNotMove(audience, motion.kind).words.empty() && completed(motion))
            passed.insert(name);
        }
      });
    }
  }
  EXPECT_THAT(passed, testing::SizeIs(10 + 12));
}

}  // namespace
