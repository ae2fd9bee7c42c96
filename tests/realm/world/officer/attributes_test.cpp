#include "realm/world/officer/attributes.hpp"

#include "realm/affairs/life/routine.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/character.hpp"
#include "realm/world/officer/duellist.hpp"
#include "realm/world/officer/health.hpp"
#include "realm/world/officer/opinion.hpp"
#include "realm/world/officer/skills.hpp"
#include "support/officer_fixture.hpp"

using testing::ElementsAre;
using OfficerValues = OfficerFixture;

TEST_F(OfficerValues, HealthAndFavourMoveTheAttributesAndLeaveNoTrace) {
  setAttributes(hero, {30, 70, 198, 100});
  setHeroStatus(hero, HeroStatus::dying);
  EXPECT_THAT(attributesOf(hero), ElementsAre(1, 20, 148, 50));
  setHeroStatus(hero, HeroStatus::fine);
  setHeroGoodOpinion(hero, 6);
  EXPECT_THAT(attributesOf(hero), ElementsAre(42, 82, 199, 112));
  setHeroStatus(hero, HeroStatus::normal);
  setHeroGoodOpinion(hero, -100);
  EXPECT_THAT(attributesOf(hero), ElementsAre(30, 70, 198, 100));
}

TEST_F(OfficerValues, ExperienceGivesOnePointAtATime) {
  setAttributes(hero, {80, 150, 70, 70});
  addHeroExp(hero, Attribute::control, 2500);
  addHeroExp(hero, Attribute::power, 2500);
  EXPECT_THAT(attributesOf(hero), ElementsAre(81, 150, 70, 70));
  EXPECT_EQ(hero->ControlExperience, 1500);
  EXPECT_EQ(hero->PowerExperience, 0);
}

TEST_F(OfficerValues, TheCapitalOfLearningTeachesThoseBornThere) {
  refreshProperty2CityTitle(hero);
  EXPECT_EQ(getHeroTotal(hero), 280);
  capital.edit().extra.city_title = {8};
  hero.Position(abroad->ID);
  for (int season = 0; season < 200; ++season) refreshProperty2CityTitle(hero);
  const auto learned = testing::AllOf(testing::Gt(90), testing::Le(102));
  EXPECT_THAT(attributesOf(hero), ElementsAre(70, 70, learned, learned));
  EXPECT_THAT(hero->extra.skill.size(), testing::AllOf(testing::Gt(0u), testing::Lt(60u)));
}

TEST_F(OfficerValues, AffinityLiesOnACircle) {
  for (auto [written, stored] : {std::pair{999, 999}, {1000, 0}, {1005, 5}, {-3, 0}}) {
    hero.Friendly(written);
    EXPECT_EQ(hero->Friendly, stored);
  }
  for (auto [own, other, distance] : {std::array{0, 999, 0}, {10, 990, 19}, {0, 500, 500}, {0, 501, 498}}) {
    hero.Friendly(own);
    lord.Friendly(other);
    EXPECT_EQ(getFriendlyDValue(hero, lord), distance);
    EXPECT_EQ(getFriendlyDValue2(hero, lord), 500 - distance);
  }
  EXPECT_EQ(getFriendlyDValue2(hero, {}), 0);

  for (auto [own, other, after] : {std::array{10, 990, 15}, {990, 10, 985}, {10, 12, 12}}) {
    hero.Friendly(own);
    lord.Friendly(other);
    setCloseFriendly2Hero(hero, lord, 5);
    EXPECT_EQ(hero->Friendly, after);
  }
}

TEST_F(OfficerValues, YearsAreCutTowardsZero) {
  for (auto [roundsAgo, age] : {std::pair{-35, 0}, {71, 1}, {72, 2}}) {
    hero.edit().BirthRound = story.round() - roundsAgo;
    EXPECT_EQ(getHeroAge(hero), age);
  }
  for (auto [left, stage] : {std::pair{2160, "少年"}, {360, "老年"}, {359, "暮年"}, {-35, "枯年"}, {-40, "已故"}}) {
    hero.edit().DeathRound = story.round() + left;
    EXPECT_EQ(getHeroStatusName(hero), stage);
  }
  hero.edit().HealthyID = HeroLife::dead;
  EXPECT_EQ(getHeroAge(hero), 0);
}

TEST_F(OfficerValues, CorruptionAndEnergyFollowTheCharacter) {
  HeroRow& row = hero.edit();
  row.extra.ambition = "A1"_id;
  row.extra.personality = "P4"_id;
  row.extra.quality = "Q5"_id;
  row.Honor = 100;
  row.IntelligenceExperience = 100;
  hero.Friendly(400);
  EXPECT_EQ(getHeroCorruptedValue(hero), 56);
  EXPECT_EQ(getPower2InfluenceCounsellor(hero), 140 + 20 + 5 + 50 + 30);

  row.extra.quality = {};
  hero.Friendly(500);
  EXPECT_EQ(getHeroCorruptedValue(hero), 0);
}

TEST_F(OfficerValues, ADuellistStartsWithTheStrengthLeftToHim) {
  for (auto [power, stored, blood] : {std::array{100, -1, 2500}, {1, -1, 2050}, {100, 730, 730}}) {
    hero.edit().basePower = power;
    hero.edit().extra.solo_blood = stored;
    const Duellist duellist = getProperty2Solo(hero, 85).value();
    EXPECT_EQ(duellist.blood, blood);
    EXPECT_EQ(duellist.max_blood, blood);
    EXPECT_EQ(duellist.intelligence, 112);
    EXPECT_EQ(duellist.order, blood + power * 1.5 + 70);
  }
  hero.edit().extra.solo_blood = 0;
  EXPECT_FALSE(getProperty2Solo(hero, 85));
}

TEST_F(OfficerValues, LevelsAreCopiesUpToSix) {
  story.reference.hero_solo.add({.SoloID = "X1"_id, .Skill = {"S2"_id}});
  hero.edit().SoloID = "X1"_id;
  for (int copy = 0; copy < 8; ++copy) {
    addSkill(hero, "S1"_id);
    addFormation(hero, "F1"_id);
  }
  removeSkill(hero, "S1"_id);
  removeSkill(hero, "S2"_id);
  EXPECT_EQ(isHaveSkill(hero, "S1"_id), 6);
  EXPECT_EQ(getSkillLevel(hero, "S2"_id), "初学");
  EXPECT_EQ(getFormationLevel(hero, "F1"_id), "化境");
  EXPECT_THAT(getHeroSkill2(hero), ElementsAre("S1"_id, "S2"_id));
  EXPECT_EQ(getHeroMaxSkill(hero), "S1"_id);

  clearSkill(hero, "S1"_id);
  EXPECT_EQ(getSkillLevel(hero, "S1"_id), "×");
  EXPECT_EQ(getHeroMaxSkill(hero), "S2"_id);
}
