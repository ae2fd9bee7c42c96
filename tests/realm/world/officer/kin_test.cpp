/*
 * Checks the ties between officers: marriage, descent, clans, sworn brotherhood, and who may be
 * deleted when dead. Ties are set up through calls such as addCouple, childOf, joinFamily and
 * addSwornBrother, and then read back from either end. The refresh functions stand for the passing
 * of time and are called by hand, since no rounds run here. Several tests also feed in broken
 * data, such as a clan that is gone or a loop of fathers.
 */
#include "realm/world/officer/kin.hpp"

#include "realm/affairs/life/routine.hpp"
#include "realm/affairs/life/sworn_brothers.hpp"
#include "realm/world/officer/clan.hpp"
#include "realm/world/officer/history.hpp"
#include "realm/world/officer/roster.hpp"
#include "realm/world/officer/skills.hpp"
#include "realm/world/officer/sworn_brothers.hpp"
#include "store/news.hpp"
#include "support/officer_fixture.hpp"
#include "support/told.hpp"

using testing::ElementsAre;
using testing::IsEmpty;
using Kin = OfficerFixture;

TEST_F(Kin, MarriageNeedsAManAndAWomanOfAge) {
  const Hero bride = woman("H4");
  // Seventeen is one year short: the same couple is refused now and accepted at 18.
  setAge(bride, 17);
  EXPECT_FALSE(isMiss(bride));
  EXPECT_FALSE(addCouple(hero, bride));
  // Two men are refused whatever their age. Further down, the same marriage is refused a second
  // time, so the hero's list holds his bride once.
  EXPECT_FALSE(addCouple(hero, lord));
  setAge(bride, 18);
  EXPECT_TRUE(isMiss(bride));
  EXPECT_TRUE(addCouple(hero, bride));
  EXPECT_FALSE(addCouple(hero, bride));
  EXPECT_THAT(getCouple(hero), ElementsAre(bride));
  EXPECT_EQ(getHusband(bride), hero);
  EXPECT_FALSE(isMiss(bride));

  const Hero mother = woman("H5");
  childOf(hero, "H6", 5).mother(mother->ID);
  EXPECT_FALSE(isMiss(mother)) << "of whose husband nothing is known";
  EXPECT_TRUE(isCloseKin(hero, lord) && !isCloseKin(hero, mother)) << "of one name";
}

TEST_F(Kin, TheTreeFollowsTheFathersLine) {
  const Hero daughter = childOf(lord, "H4", 25);
  const Hero son = childOf(lord, "H5", 28);
  const Hero grandson = childOf(son, "H6", 5);
  grandson.edit().HealthyID = HeroLife::child;
  // An age of -3 means a child not born yet. He must stay out of the tree, and he does not count
  // as a brother of grandson, who therefore has none. The daughter's child is left out too,
  // because he belongs to his father's line.
  childOf(son, "H7", -3);
  childOf(hero, "H8", 2).mother(daughter->ID);
  EXPECT_THAT(getFamilyTree(grandson),
              ElementsAre(ElementsAre(lord), ElementsAre(son, daughter), ElementsAre(grandson)));
  // A list of brothers and sisters includes the one who is asked about, yet it is empty, not a
  // list of one, when there are no others.
  EXPECT_THAT(getBrother(son), ElementsAre(daughter, son));
  EXPECT_THAT(getBrother(grandson), IsEmpty());
  EXPECT_EQ(getChildren(daughter).size(), 1u);

  // Going up from lord now leads over grandson and son back to lord. The walk has to stop by
  // itself, here after four generations.
  lord.father(grandson->ID);  // faulty data: a loop
  EXPECT_EQ(getFamilyTree(lord).size(), 4u);
}

TEST_F(Kin, AChildFollowsHisFathersRuler) {
  const Hero child = childOf(hero, "H4", 3);
  child.edit().HealthyID = HeroLife::child;
  // The ruler moves while the father stays, and the child goes with the ruler. When the ruler is
  // nowhere, the child is put in the capital and does not take over the empty place.
  lord.Position(abroad->ID);
  refreshChildrenPosition(child);
  EXPECT_EQ(child->Position, abroad->ID);
  lord.Position({});
  refreshChildrenPosition(child);
  EXPECT_EQ(child->Position, capital->ID);
}

TEST_F(Kin, AFamilyIsFoundedByItsFirstMemberAndEndsWithItsHead) {
  hero.family("F99"_id);  // one that is no more holds nobody
  // The lord has no clan yet, so this founds one with him as its head. The next call changes
  // nothing, because the hero now belongs to a living clan; only the third argument, used further
  // down, makes him change over.
  joinFamily(hero, lord->ID);
  joinFamily(hero, rival->ID);
  EXPECT_EQ(getLeader2Family(hero), lord);
  EXPECT_EQ(getName2Family(hero), lord.FullName());
  EXPECT_THAT(getHero2Family(lord), ElementsAre(hero));
  EXPECT_THAT(getHero2Family(lord, chu->ID), IsEmpty());

  joinFamily(hero, rival->ID, true);
  EXPECT_EQ(getLeader2Family(hero), rival);
  // Members do not leave at the moment their head dies: refreshHeroFamily finds the head dead and
  // takes the hero out.
  rival.edit().HealthyID = HeroLife::dead;
  refreshHeroFamily(hero);
  EXPECT_FALSE(hero->extra.family);

  joinFamily(hero, lord->ID);
  // Clearing the head ends the clan for its members as well, so the hero is free without a call of
  // his own.
  clearHeroFamily(lord);
  EXPECT_FALSE(hero->extra.family || isLeader2Family(lord));
}

TEST_F(Kin, OnlyTheHiddenDeadWithoutKinAreForgotten) {
  const Hero wife = woman("H4");
  addCouple(hero, wife);
  const Hero son = childOf(lord, "H5", 20);
  // This one and the next each miss one condition: the first is dead but not hidden, the second
  // hidden but alive. The couple and the father with his son miss the third, being kin to
  // somebody. Only the rival meets all of them.
  const Hero shown = officer("H6", capital, R"({"HealthyID": "H3"})");
  const Hero living = officer("H7", capital, R"({"isShow": 0})");
  for (Hero dead : {hero, wife, lord, son, rival}) {
    dead.edit().HealthyID = HeroLife::dead;
    dead.edit().isShow = 0;
  }
  for (Hero anybody : story.heroes.all()) deleteHero(anybody);
  EXPECT_TRUE(hero && wife && lord && son && shown && living);
  EXPECT_FALSE(story.heroes["H2"_id]);
}

TEST_F(Kin, KindredSpiritsSwearBrotherhoodTwoAtATime) {
  officer("H4", capital);
  officer("H5", capital, R"({"FamilyName": "关", "Friendly": 501})");
  officer("H6", capital, R"({"FamilyName": "关", "Sex": "女"})");
  officer("H7", capital, R"({"FamilyName": "关", "BirthRound": 5652})");
  EXPECT_FALSE(refreshSetupBrother(hero)) << "none of them is fit";

  for (const char* id : {"B1", "B2", "B3", "B4", "B5"}) officer(id, abroad, R"({"FamilyName": "刘"})");
  addSwornBrother(hero, lord->ID);
  // Each successful call tells one piece of news, hence two in the end. With four in the band the
  // next call refuses, although unsworn men of the right kind are left.
  for (std::size_t brothers : {3, 4}) {
    EXPECT_TRUE(refreshSetupBrother(hero));
    EXPECT_EQ(getSwornBrother(hero).size(), brothers);
  }
  EXPECT_FALSE(refreshSetupBrother(hero));

  const Hero last = getSwornBrother(hero).back();
  EXPECT_TRUE(isSwornBrother(last, hero->ID));
  EXPECT_EQ(last->extra.history.back().h, "与张良结拜为异姓兄弟。");
  EXPECT_EQ(story.news.arrMutingInfo.back().content, "公元200年一月，张良、" + last.FullName() + "结拜为异姓兄弟。");
  EXPECT_EQ(story.news.arrMutingInfo.size(), 2u);
}

TEST_F(Kin, ABrotherLearnsWhatTheBandIsClearlyBestAt) {
  addSwornBrother(hero, rival->ID);
  addSwornBrother(rival, hero->ID);
  rival.edit().baseIntelligence = 90;
  // Of these the hero takes over only S20, once although it is listed twice, and S16. The rival
  // gains nothing in return, since the hero is better at nothing.
  rival.edit().extra.skill = {"S1"_id, "S2"_id, "S20"_id, "S20"_id, "S96"_id, "S16"_id};
  for (int season = 0; season < 40; ++season) {
    refreshSwornBrother2Skill(hero);
    EXPECT_FALSE(refreshSwornBrother2Skill(rival));
  }
  EXPECT_THAT(getHeroSkill2(hero), testing::UnorderedElementsAre("S20"_id, "S16"_id));
  // Only the third attribute, where the rival has 90 against 70, may rise. The size of the gain is
  // left open.
  EXPECT_THAT(attributesOf(hero), ElementsAre(70, 70, testing::Gt(70), 70));
}
