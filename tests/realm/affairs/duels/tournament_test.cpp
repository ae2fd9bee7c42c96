#include "realm/affairs/duels/tournament.hpp"

#include "support/officer_fixture.hpp"

namespace {

class Tournaments : public OfficerFixture {
 protected:
  // With the two of the fixture, who are weaker, that makes nine.
  Tournaments() {
    capital.edit().extra.money = 1'000'000;
    for (int i = 0; i < 7; ++i) strong.push_back(officer(fmt::format("H1{}", i), capital));
    for (std::size_t i = 0; i < strong.size(); ++i) setAttributes(strong[i], {70, 190 - 15. * double(i), 100, 70});
  }
  std::vector<Hero> strong;
};

TEST_F(Tournaments, TheEightStrongestWhoAreFitEnterAtOddsByTheirStrength) {
  const Tournament tournament = drawTournament(han).value();
  const Entrant& favourite = *std::ranges::find(tournament.entrants, strong[0], &Entrant::hero);
  EXPECT_EQ(favourite.fst_rate, 2);
  EXPECT_EQ(std::ranges::find(tournament.entrants, strong[6], &Entrant::hero)->sec_rate, 8);
  EXPECT_EQ(getChampionWager(tournament, favourite).payout, 2 * (500 + 11'000));
  EXPECT_EQ(getRunnerUpWager(tournament, favourite).stake, 250 + 7'000);

  strong[0].edit().StatusID = HeroStatus::hurt;
  EXPECT_TRUE(drawTournament(han));
  strong[1].edit().IdentityID = HeroIdentity::prisoner;
  EXPECT_FALSE(drawTournament(han));
}

TEST_F(Tournaments, SevenBoutsFindAChampionAndMoneyOnlyChangesHands) {
  for (const double treasury : {1'000'000., 0.}) {
    han.edit().Money = treasury;
    const double before = treasury + capital->extra.money;
    Tournament tournament = drawTournament(han).value();
    for (Entrant& entrant : tournament.entrants) entrant.fst_rate = entrant.sec_rate = highestOdds;
    std::vector<TournamentBout> bouts;
    while (!tournament.isOver()) {
      EXPECT_EQ(tournament.takesNewOdds(), bouts.size() < 4);
      bouts.push_back(fightNextBout(tournament));
    }
    ASSERT_EQ(bouts.size(), 7u);
    EXPECT_EQ(bouts[5].first, bouts[2].winner);
    EXPECT_EQ(bouts[6].second, bouts[5].winner);
    EXPECT_GE(bouts[6].winner->Credit, bouts[6].merit);

    EXPECT_THAT(settleTournament(tournament), testing::HasSubstr(bouts[6].winner.FullName()));
    EXPECT_EQ(han->extra.combat_trial, 1);
    EXPECT_LT(han->Money, std::max(1., treasury));  // the longest odds on a favourite ruin the bookmaker
    EXPECT_EQ(han->Money + capital->extra.money, before);
    for (const Entrant& entrant : tournament.entrants) entrant.hero.edit().StatusID = HeroStatus::normal;
  }
}

TEST_F(Tournaments, TheLordKeepsWhatTwoPayoutsLeaveOfTheStakes) {
  Tournament tournament = drawTournament(han).value();
  for (Entrant& entrant : tournament.entrants) entrant.fst_rate = entrant.sec_rate = lowestOdds;
  while (!tournament.isOver()) fightNextBout(tournament);
  double expected = han->Money + getWagerTotals(tournament).stakes;
  for (const Entrant& entrant : tournament.entrants) {
    if (entrant.wins == Tournament::stages) expected -= getChampionWager(tournament, entrant).payout;
    if (entrant.wins == Tournament::stages - 1) expected -= getRunnerUpWager(tournament, entrant).payout;
  }
  settleTournament(tournament);
  EXPECT_NEAR(han->Money, expected, 1);
}

}  // namespace
