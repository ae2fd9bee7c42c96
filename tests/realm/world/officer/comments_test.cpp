#include "realm/world/officer/comments.hpp"

#include "realm/world/officer/dialogue.hpp"
#include "realm/world/officer/kin.hpp"
#include "realm/world/officer/portrait.hpp"
#include "support/officer_fixture.hpp"

using Comments = OfficerFixture;

TEST_F(Comments, TheLeadingAttributeDecidesTheVerdict) {
  const struct {
    Attributes attributes;
    const char *verdict, *biography;
  } cases[] = {
      {{75, 75, 75, 75}, "颇有将风", ""},
      {{50, 85, 75, 40}, "有勇有谋", "是可依赖的副将人选。"},
      {{72, 78, 10, 10}, "守关之才", ""},
      {{60, 60, 95, 95}, "献计大才", "是不可多得的王佐之才。"},
      {{96, 98, 10, 10}, "龙城飞将", "是可靠的领军人才。"},
      {{96, 99, 10, 10}, "龙城飞将", "是举世无双的将才。"},
      {{95, 10, 10, 10}, "万军统帅", "是不可多得的将才。"},
      {{10, 10, 81, 101}, "治国能臣", "是治国之能人。"},
      {{1, 1, 1, 1}, "平庸之辈", ""},
  };
  hero.edit().extra.quality = hero.edit().extra.personality = {};
  for (const auto& man : cases) {
    setAttributes(hero, man.attributes);
    EXPECT_EQ(getComment(hero), std::string(man.verdict) + ",");
    EXPECT_EQ(getNewHeroIntroduction(hero), man.biography);
  }
  EXPECT_EQ(getComment(lord), "练兵之才,自保决断");
  lord.edit().extra.ambition = "A1"_id;
  EXPECT_EQ(getNewHeroIntroduction(lord), "为人自私自利，见异思迁，且野心很大，不能重用。做事有条不紊，稳中求进。");
  lord.edit().Introduction = "刘邦，沛人。" + getNewHeroIntroduction(lord);
  becomeLoyal(lord);
  EXPECT_EQ(lord->Introduction, "刘邦，沛人。为人忠义，但野心不小。奉君则忠诚，在野则自立。做事有条不紊，稳中求进。");
}

TEST_F(Comments, GradesBeginAboveTheirBounds) {
  for (auto [power, word] : {std::pair{1.0, "驽钝"}, {20, "驽钝"}, {21, "笨拙"}, {170, "优秀"}, {171, "奇迹"}}) {
    setAttributes(hero, {10, power, 70, 70});
    EXPECT_EQ(getChildPower(hero), word) << power;
  }
}

TEST_F(Comments, EmperorsArePicturedWithTheirCrownAndChildrenByAgeSexAndBent) {
  EXPECT_EQ(getHeroIcon(rival, true), "rivals");
  rival.ThumbPath(Id("own.png"));
  EXPECT_EQ(getHeroIcon(rival, true), "own.png");
  lord.ThumbPath(Id("images/role/promote/H1"));
  lord.influence().edit().StyleID = "S1"_id;
  EXPECT_EQ(getHeroIcon(lord, true), "images/role/crowned/H1");

  const struct {
    int age;
    const char* sex;
    Attributes attributes;
    const char* picture;
  } cases[] = {{2, "男", {9, 1, 1, 1}, "B0"}, {3, "男", {1, 1, 9, 9}, "B3"}, {8, "女", {1, 9, 1, 1}, "B8"},
               {8, "", {1, 1, 1, 9}, "B10"},  {9, "男", {5, 5, 5, 4}, "B5"}, {9, "女", {5, 5, 5, 5}, "B12"}};
  hero.edit().HealthyID = HeroLife::child;
  for (const auto& child : cases) {
    setAge(hero, child.age);
    hero.edit().Sex = child.sex;
    setAttributes(hero, child.attributes);
    EXPECT_EQ(getHeroIcon(hero, true), std::string("images/role/promote/") + child.picture);
  }
}

TEST_F(Comments, ANewOfficersFaceGrowsOldWithHim) {
  story.heroIcons.add({.ID = "P1"_id, .Count = 20});
  story.heroIcons.add({.ID = "P2"_id, .Count = 50});
  for (auto [face, age, folder] : {std::tuple{"P1", 54, "promote/"}, {"P1", 55, "elder/"}, {"P2", 64, "promote/"}}) {
    hero.ThumbPath(Id(std::string("images/role/promote/") + face));
    setAge(hero, age);
    EXPECT_EQ(getHeroIcon(hero), std::string("images/role/") + folder + face);
  }
}

TEST_F(Comments, ALineFitsItsSpeaker) {
  auto& lines = story.reference.hero_dialog;
  lines.add({.ID = "X1"_id,
             .Type = "X",
             .isWife = "0",
             .CultureID = "C1"_id,
             .Content = "诺",
             .AdultVoice = "old",
             .ChildVoice = "young"});
  lines.add({.ID = "X2"_id, .Type = "X", .isWife = "1", .Content = "妾身遵命"});
  const Hero wife = woman("H4");
  addCouple(lord, wife);
  hero.edit().CultureID = "C5"_id;
  Random random;
  EXPECT_EQ(getHeroDialog(wife, "X"_id, random).text, "妾身遵命");
  EXPECT_EQ(getHeroDialog(hero, "X"_id, random).voice, "old");
  setAge(hero, 29);
  EXPECT_EQ(getHeroDialog(hero, "X"_id, random).voice, "young");
  EXPECT_EQ(getHeroDialog(hero, "Y"_id, random, "是").text, "是");

  lines.add({.ID = "Z1"_id, .Type = "Z", .isLeader = "1", .CultureID = "C1"_id, .Content = "孤去去就回"});
  for (auto [rank, words] : {std::pair{"S2", "孤去去就回"}, {"S1", "朕去去就回"}}) {
    lord.influence().edit().StyleID = Id(rank);
    EXPECT_EQ(getHeroDialog(lord, "Z"_id, random).text, words);
  }
}

TEST_F(Comments, TheNamelessCanSpeakQueuedMessages) {
  const Hero clerk = getSpeaker(story, getHeroImage(Nameless::clerk)->ID);
  EXPECT_EQ(clerk.FullName(), "仕官");
  EXPECT_EQ(getHeroIcon(clerk), "images/role/promote/H506");
  EXPECT_EQ(getSpeaker(story, hero->ID), hero);
  EXPECT_FALSE(getHeroImage(Nameless{0}) || getHeroImage(Nameless{12}));
}
