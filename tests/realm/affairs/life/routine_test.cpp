#include "realm/affairs/life/routine.hpp"

#include "realm/affairs/life/posthumous_title.hpp"
#include "realm/world/officer/clan.hpp"
#include "realm/world/officer/history.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/opinion.hpp"
#include "store/turn_state.hpp"
#include "support/officer_fixture.hpp"

using Life = OfficerFixture;

TEST_F(Life, ConditionsDriftToNormalUntilTheLastYear) {
  using namespace HeroStatus;
  for (auto [before, after] : {std::pair{badlyHurt, hurt}, {hurt, normal}, {splendid, fine}, {dying, dying}}) {
    hero.edit().StatusID = before;
    refreshHeroStatus(hero);
    EXPECT_EQ(hero->StatusID, after);
  }
  lord.edit().DeathRound = rival.edit().DeathRound = story.round() + 36;
  story.turn.objHeroStatus[rival->ID] = splendid;
  refreshHeroStatus(rival);
  EXPECT_EQ(rival->StatusID, splendid);
  story.config->NoDead = 1;
  refreshHeroStatus(lord);
  EXPECT_EQ(lord->StatusID, normal);
  refreshHeroStatus(hero);
  EXPECT_EQ(hero->StatusID, badlyHurt) << "who cannot die recovers";
  story.config->NoDead = 0;
  refreshHeroStatus(lord);
  EXPECT_EQ(lord->StatusID, dying);
}

TEST_F(Life, WhoseFactionIsGoneIsFreeUnlessHeIsInPrison) {
  const Hero captive = officer("H4", abroad, R"({"IdentityID": "I3"})");
  story.influences.remove(chu);
  for (Hero anybody : story.heroes.all()) checkNormal(anybody);
  EXPECT_TRUE(isSimple(rival));
  EXPECT_TRUE(isPrisoner(captive) && !captive->InfluenceID);
  EXPECT_TRUE(isHero2Player(hero));

  abroad.edit().NearCity = {capital->ID};
  updateSimplePeoplePosition(rival);
  updateSimplePeoplePosition(captive);
  EXPECT_EQ(rival->Position, capital->ID);
  EXPECT_EQ(captive->Position, abroad->ID);
}

TEST_F(Life, AGiftWorksByAge) {
  const std::pair<int, Attributes> cases[] = {{15, {72, 72, 71, 71}},
                                              {25, {72, 72, 71, 71}},
                                              {26, {71, 71, 71, 71}},
                                              {65, {68, 68, 70, 70}},
                                              {90, {69, 69, 69, 69}}};
  const Attributes start{70, 70, 70, 70};
  hero.edit().extra.gift = "G1"_id;
  for (const auto& [age, after] : cases) {
    setAge(hero, age);
    setAttributes(hero, start);
    for (int year = 0; year < 100 && attributesOf(hero) == start; ++year) updateByGenius(hero);
    EXPECT_EQ(attributesOf(hero), after) << age;
  }
}

TEST_F(Life, FavourFadesButTheRulersFamilyIsForGood) {
  for (auto [opinion, bonus, left] : {std::array{100, 5, 80}, {125, 5, 102}, {50, 4, 35}, {6, 2, 1}, {5, 1, 0}}) {
    rival.edit().extra.good_opinion = opinion;
    EXPECT_EQ(rival.Power(), 70 + bonus);
    refreshHeroGoodOpinion(rival);
    EXPECT_EQ(getHeroGoodOpinion(rival), left);
  }
  setAttributes(hero, {95, 95, 95, 95});
  hero.Friendly(504);
  setHeroGoodOpinion(hero, 121);
  EXPECT_FALSE(getLeader2Family(hero));
  hero.Friendly(500);
  setHeroGoodOpinion(hero, 0);
  setHeroGoodOpinion(hero, -121);
  EXPECT_EQ(getLeader2Family(hero), lord);
}

TEST_F(Life, APosthumousTitleIsTheHighestThatTheScoreReaches) {
  const std::tuple<double, bool, const char*> cases[] = {{58, true, "文康"},    {53, true, "文修"},
                                                         {42, true, ""},        {42, false, "武信"},
                                                         {364.9, true, "文正"}, {365, false, "忠安"}};
  for (auto [score, civil, title] : cases) EXPECT_EQ(getDeadTitle(score, civil), title);

  hero.OfficalID({"X1"_id});
  hero.edit().Credit = 6000;
  EXPECT_EQ(getDeadTitle(hero), "");
  hero.edit().Credit = 9000;  // merit 15.4, pay 11.0, either bent 11.8, loyalty 12.0
  EXPECT_EQ(getDeadTitle(hero), "武俊");
  setRecord(hero, "R30"_id, 1, 90000);
  setRecord(hero, "R23"_id, 0, 5000);  // gold that he found
  setRecord(hero, "R1"_id, 4, 400);    // 20 and 10 more
  setDeadTitle(hero);
  EXPECT_EQ(hero->extra.dead_title, "文沃");
}
