#include "realm/throne/officer/recommendation.hpp"

#include "realm/affairs/governing/two_cities.hpp"
#include "realm/throne/orders/order.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/clan.hpp"
#include "realm/world/officer/codes.hpp"
#include "store/officers.hpp"

namespace {

struct RecommendationRound : TwoCities {
  const Hero liu = ruler("LIU", home);
  const City town = place("C3", han, R"({"People": 700001})");
};

TEST_F(RecommendationRound, OnceAYearFourTenthsMayBeTakenAndTheRestRememberIt) {
  TalentRecommendation round{.city = town};
  ASSERT_TRUE(carryOut(round).done);
  EXPECT_FALSE(carryOut(TalentRecommendation{.city = home}).done);
  ASSERT_EQ(round.found.size(), 5u);
  EXPECT_EQ(getAllHero(story).size(), 1u);

  NomineeDecision decision{town, round.found};
  const std::pair<Nominee::Choice, double> fates[] = {{Nominee::inCapital, 481},
                                                      {Nominee::atHome, 100},
                                                      {Nominee::atHome, 249},
                                                      {Nominee::dismissed, 250},
                                                      {Nominee::dismissed, 481}};
  for (std::size_t i = 0; i < std::size(fates); ++i) {
    decision.nominees[i].choice = fates[i].first;
    Hero(&decision.nominees[i].row).Friendly(fates[i].second);
    decision.nominees[i].row.extra.quality = heroQuality::selfish;
  }
  EXPECT_EQ(carryOut(decision).text, "本轮察举孝廉只能选拔不超过四成人选。");
  decision.nominees[2].choice = Nominee::dismissed;
  EXPECT_THAT(carryOut(decision).text, testing::EndsWith("等2人。"));

  const std::vector<Hero> all = getAllHero(story);
  ASSERT_EQ(all.size(), 6u);
  EXPECT_TRUE(all[1]->Position == home->ID && all[2]->Position == town->ID && all[2].influence() == han);
  for (std::size_t i = 1; i < all.size(); ++i) {
    EXPECT_THAT(getHeroAge(all[i]), between(15, 17));
    EXPECT_EQ(bool(all[i].influence()), i <= 2);
    EXPECT_EQ(isEnermyInfluence(all[i], han->ID), i == 3);
    EXPECT_EQ(getLeader2Family(all[i]) == liu, i == 1 || i == 5);
  }
}

}  // namespace
