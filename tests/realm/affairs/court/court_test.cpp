#include "realm/affairs/court/court.hpp"

#include "realm/affairs/court/standing.hpp"
#include "realm/affairs/life/death.hpp"
#include "realm/world/faction/scores.hpp"
#include "support/officer_fixture.hpp"

using testing::ElementsAre;

class Court : public OfficerFixture {
 protected:
  const Hero king = officer("K1", capital, R"({"IdentityID": "I7", "InfluenceID": ""})");
};

TEST_F(Court, OfficialsTakeTheFirstSeatWithoutALivingHolder) {
  EXPECT_FALSE(addOffical2King(king, king));
  PastKing seats;
  seats.king_offical.fill(lord->ID);
  king.past_king(seats);
  EXPECT_FALSE(addOffical2King(king, hero));
  seats.king_offical[2] = officer("H6", capital, R"({"HealthyID": "H3"})")->ID;
  king.past_king(seats);
  EXPECT_TRUE(addOffical2King(king, hero));
  EXPECT_EQ(getOffical2King(king)[2], hero);

  const Hero mother = woman("H4");
  const Hero empress = woman("H5");
  seats.king_mother = mother->ID;
  seats.king_queen[0] = empress->ID;
  king.past_king(seats);
  EXPECT_THAT(getWife2King(king), ElementsAre(empress, mother));
  EXPECT_FALSE(isHarem2King(king, hero));
}

TEST_F(Court, WhoeverDiesLeavesHisSeatAtTheHeirsCourtToo) {
  const Hero heir = officer("H6", capital);
  addOffical2King(king, hero);
  passCourtOn(king, heir);
  EXPECT_THAT(getOffical2King(heir), ElementsAre(hero));
  setDeath(hero);
  EXPECT_FALSE(heir->extra.past_king->king_offical[0]);
}

TEST_F(Court, ThePlayerHoldsAnEmperorInHisCityOrIsOne) {
  EXPECT_TRUE(isPastKing2Player(king));
  EXPECT_FALSE(isPastKing2Player(lord));
  king.Position(abroad->ID);
  han.edit().StyleID = chu.edit().StyleID = "S1"_id;
  EXPECT_FALSE(isPastKing2Player(king) || isPastKing2Player(rival));
  EXPECT_TRUE(isPastKing2Player(lord));
}

TEST_F(Court, WeightComesFromSeatAndKin) {
  setAttributes(hero, {100, 100, 100, 100});
  hero.Friendly(400);
  addOffical2King(king, hero);
  EXPECT_EQ(getOfficalPowerValue2King(hero, king), 160);
  const Hero consort = childOf(hero, "H4", 20);
  PastKing seats = king->extra.past_king;
  seats.king_queen[2] = consort->ID;
  king.past_king(seats);
  EXPECT_EQ(getOfficalPowerValue2King(hero, king), 160 + 3 * 10);

  childOf(king, "H5", 1).mother(consort->ID);
  EXPECT_EQ(getWifePowerValue2King(consort, king), 100 + 40 + 50);
  consort.father(rival->ID);
  EXPECT_EQ(getWifePowerValue2King(consort, king), 190 + std::ceil(2 * std::sqrt(getInfluencePower2(chu))));

  king.father(lord->ID);
  EXPECT_EQ(getRoyalRelation2King(lord, king), 560);
  EXPECT_EQ(getRoyalRelation2King(childOf(lord, "H6", 31), king), 240);
  EXPECT_EQ(getRoyalRelation2King(childOf(lord, "H7", 30), king), 320);
  EXPECT_EQ(getRoyalRelation2King(childOf(king, "H8", 3), king), 360);
}

TEST_F(Court, ACourtierLeansTowardsHomeAndKin) {
  addOffical2King(king, hero);
  EXPECT_EQ(getKingCommont2Influence(hero, king, han), 692);
  hero.father(lord->ID);
  childOf(lord, "H4", 20);
  childOf(hero, "H5", 2);
  EXPECT_EQ(getKingCommont2Influence(hero, king, han), 692 + 48 + 12 + 18);
  EXPECT_EQ(getKingCommont2Influence(hero, king, chu), 500);
  EXPECT_EQ(getKingCommont2Influence(king, king, han), 0);
}
