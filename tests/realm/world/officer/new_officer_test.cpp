/*
 * Checks how officers are made: by copying a row, from a city, or as the child of two parents. The
 * makers return a loose HeroRow, which can be changed through a Hero handle, and addHero then puts
 * it into the story, gives it an ID and enters it in the indexes. Much depends on that order,
 * because portraits and names are chosen with an eye to officers already stored. Where chance
 * plays a part, the tests repeat the draw and check ranges or frequencies.
 */
#include "realm/world/officer/new_officer.hpp"

#include <map>
#include <set>

#include "realm/affairs/computer/generated_officers.hpp"
#include "realm/affairs/life/birth.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/kin.hpp"
#include "realm/world/officer/roster.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/cities.hpp"
#include "support/officer_fixture.hpp"
#include "support/scenario.hpp"

using testing::AllOf;
using testing::ElementsAre;
using testing::Ge;
using testing::Le;
using NewOfficers = OfficerFixture;

TEST_F(NewOfficers, ACopySharesNothingAndNoIdIsGivenTwice) {
  capital.LeaderID(hero->ID);
  HeroRow clone = *hero;
  clone.ID = {};
  addSkill(Hero(&clone), "S1"_id);
  // The handle points to a loose row, so moving it must not touch the index: the count for abroad
  // stays at 1 until addHero raises it to 2.
  Hero(&clone).Position(abroad->ID);
  EXPECT_TRUE(hero->extra.skill.empty());
  EXPECT_EQ(story.cityHeroes.count(abroad->ID), 1u);

  const Hero first = addHero(clone, true);
  EXPECT_TRUE(isTempHero(first));
  EXPECT_EQ(story.cityHeroes.count(abroad->ID), 2u);
  // The ID of a removed officer must not be given again, since old references to it would then
  // mean somebody else.
  story.heroes.remove(first);
  EXPECT_NE(addHero(clone, true)->ID, first->ID);
  // The copy still carries the hero's ID and must get a new one. The capital goes on naming the
  // original as its leader.
  EXPECT_NE(addHero(*hero)->ID, hero->ID);
  EXPECT_EQ(capital.Leader(), hero);
}

TEST_F(NewOfficers, PortraitAndFigureFitBentSexAndCulture) {
  story.heroIcons.add({.ID = "P1"_id, .ThumbPath = Id("general"), .Type = "T1"_id});
  story.heroIcons.add({.ID = "P2"_id, .ThumbPath = Id("scribe"), .Type = "T4"_id});
  story.heroIcons.add({.ID = "P3"_id, .ThumbPath = Id("lady"), .Sex = Id("女"), .Type = "T4"_id});
  EXPECT_EQ(getHeroNewImage(hero).text(), "scribe");
  EXPECT_EQ(story.reference.hero_solo[getHeroNewSolo(hero)].Type, 2);
  // With all attributes alike the hero gets the scribe; a power of 81 tips both portrait and
  // figure to the fighting kind. The lady never fits, as she is of the other sex.
  hero.edit().basePower = 81;
  EXPECT_EQ(getHeroNewImage(hero).text(), "general");
  EXPECT_EQ(story.reference.hero_solo[getHeroNewSolo(hero)].Type, 1);
  hero.edit().CultureID = "C7"_id;
  hero.edit().Sex = "";
  // When nothing fits, the portrait is left empty, whereas the figure falls back to S220.
  EXPECT_EQ(getHeroNewImage(hero).text(), "");
  EXPECT_EQ(getHeroNewSolo(hero), "S220"_id);
}

TEST_F(NewOfficers, AYouthGetsAYoungFaceWhateverHisRank) {
  // Count acts as the age of the face. At 17 the student of 20 is nearest, although the
  // greybeard's type is the one that suits this hero; at 55 the greybeard of 60 wins.
  story.heroIcons.add({.ID = "P1"_id, .ThumbPath = Id("greybeard"), .Type = "T4"_id, .Count = 60});
  story.heroIcons.add({.ID = "P2"_id, .ThumbPath = Id("student"), .Type = "T3"_id, .Count = 20});
  hero.edit().BirthRound = story.round() - 17 * roundsPerYear;
  EXPECT_EQ(getHeroNewImage(hero).text(), "student");
  hero.edit().BirthRound = story.round() - 55 * roundsPerYear;
  EXPECT_EQ(getHeroNewImage(hero).text(), "greybeard");
}

TEST_F(NewOfficers, RecruitsAreNoTwinsWhileAnotherFaceIsFree) {
  for (const char* face : {"P1", "P2", "P3"})
    story.heroIcons.add({.ID = Id(face), .ThumbPath = Id(face), .Type = "T4"_id, .Count = getHeroAge(hero)});
  std::set<std::string> faces;
  for (int recruit = 0; recruit < 3; ++recruit) {
    HeroRow row = *hero;
    Hero(&row).ThumbPath(getHeroNewImage(Hero(&row)));
    // Each recruit has to be stored before the next one chooses, because the choice avoids faces
    // that stored officers wear.
    faces.insert(addHero(row)->ThumbPath->text());
  }
  EXPECT_EQ(faces.size(), 3u);
}

TEST_F(NewOfficers, RecruitsOfOneListWearDifferentFacesTheYoungOnesFirst) {
  const int age = getHeroAge(hero);
  story.heroIcons.add({.ID = "P1"_id, .ThumbPath = Id("scribe"), .Type = "T4"_id, .Count = age});
  story.heroIcons.add({.ID = "P2"_id, .ThumbPath = Id("old scribe"), .Type = "T4"_id, .Count = age + 20});
  story.heroIcons.add({.ID = "P3"_id, .ThumbPath = Id("soldier"), .Type = "T2"_id, .Count = age});
  std::vector<Id> faces;
  // These rows are never stored, so getHeroNewImage cannot see them, and tellApart keeps them
  // distinct through the faces list. A young face of another type comes before one of the right
  // type that is 20 years too old. When all three are used up, the first is worn again.
  for (int recruit = 0; recruit < 4; ++recruit) {
    HeroRow row = *hero;
    Hero(&row).ThumbPath(getHeroNewImage(Hero(&row)));
    tellApart(Hero(&row), faces);
  }
  EXPECT_THAT(faces, ElementsAre(Id("scribe"), Id("soldier"), Id("old scribe"), Id("scribe")));
}

TEST_F(NewOfficers, SkillsComeFromTheThreeFamiliesWithTheFirstHalfAsOften) {
  // The skills of all draws gather on one officer, repeats included, which is what makes the tally
  // below possible.
  for (int officer = 0; officer < 16000; ++officer) initHeroNewSkill(hero, 0);
  std::map<std::string, int> drawn;
  for (Id skill : hero->extra.skill) ++drawn[skill.text()];
  EXPECT_EQ(drawn.size(), 32u);
  // Counts of this kind scatter by about the root of their mean, 22 for 500 and 32 for 1000. The
  // tolerances are some four times that, so a chance failure is rare.
  EXPECT_NEAR(drawn["S1"], 500, 100);
  for (const char* skill : {"S2", "S22", "S93", "S102"}) EXPECT_NEAR(drawn[skill], 1000, 130) << skill;
}

TEST_F(NewOfficers, ACityMakesAnOfficialOfItsFaction) {
  for (int round = 0; round < 50; ++round) {
    const Hero made = addHero(makeHero2GiveFriendly(capital, Calling::strategist));
    EXPECT_THAT(attributesOf(made), ElementsAre(Le(30), Le(20), AllOf(Ge(30), Le(85)), AllOf(Ge(24), Le(70))));
    EXPECT_THAT(getHeroAge(made), AllOf(Ge(15), Le(25)));
    EXPECT_THAT(getHeroLongevity(made), AllOf(Ge(61), Le(80)));
    EXPECT_NEAR(made->Friendly, 500, 30);
    EXPECT_EQ(made->Honor, 70);
    EXPECT_EQ(made.influence(), han);
    // The story stands in the year 200, so someone aged 15 to 25 was born between about 175 and
    // 185, and the year starts with a 1.
    EXPECT_THAT(made->Introduction, testing::StartsWith(made.FullName() + "，长安人，生于1"));
  }
  // Without a faction the city yields an officer with no InfluenceID and an Honor of 100, against
  // 70 for one who enters service.
  const HeroRow masterless = makeHero2GiveFriendly(city("C3"), Calling::commander);
  EXPECT_EQ(masterless.Honor, 100);
  EXPECT_FALSE(masterless.InfluenceID);
  EXPECT_EQ(makeHero2Nomad(capital, Calling::warrior, "C2"_id, chu->ID).Place, abroad->ID);
}

TEST_F(NewOfficers, AnAncestralHallGivesItsNameAndGifts) {
  // The hall's rule is written into the reference table, and a facility of that look is then built
  // in the capital. Its family name brings culture C1 with it, even though the city is of C2. The
  // bonus of 300 is cut off at a power of 199.
  LookContent& rule = story.reference.city_look.edit("L600"_id)->Content;
  rule.condition.familyname = "刘";
  rule.effect.power = 300;
  rule.effect.skill = "S50"_id;
  capital.edit().CultureID = "C2"_id;
  facility("C3", capital, "L600"_id);
  const Hero made = addHero(makeHero2GiveFriendly(capital, Calling::commander));
  EXPECT_EQ(made->FamilyName, "刘");
  EXPECT_EQ(made->CultureID, "C1"_id);
  EXPECT_EQ(made.Power(), 199);
  EXPECT_GE(isHaveSkill(made, "S50"_id), 1);
  // With false as the third argument the hall is passed over and the city's own culture counts.
  EXPECT_EQ(makeHero2GiveFriendly(capital, Calling::commander, false).CultureID, "C2"_id);
}

TEST_F(NewOfficers, AChildTakesAfterItsParents) {
  const Hero mother = woman("H4");
  setAttributes(mother, {20, 20, 100, 100});
  mother.Friendly(101);
  // The sex is drawn at each birth, and eight births make it likely that both rows are checked. A
  // son leans towards his father, whose attributes are all 70, and a daughter towards her mother,
  // who is weak in the first two and strong in the others.
  for (int birth = 0; birth < 8; ++birth) {
    const Hero child = addHero(makeChild(hero, mother));
    EXPECT_EQ(attributesOf(child), (isMale(child) ? Attributes{14, 14, 21, 21} : Attributes{8, 8, 25, 26}));
    EXPECT_EQ(child->Friendly, 301);
    EXPECT_TRUE(isChild(child) && isSimple(child));
    EXPECT_EQ(getChildren(mother).back(), child);
  }
}

TEST(ShippedScenario, EveryChildHasANameOfItsOwn) {
  const auto story = loadScenario();
  const Hero father = story->player().Leader(), mother = getCouple(father).front();
  std::set<std::string> names{father->Name, father->FamilyName};
  for (Hero child : getChildren(father)) names.insert(child->Name);
  // insert reports false for a name already taken. Every child is stored at once so that the next
  // makeChild can see its name, and the set starts with the father's names and those of the
  // children he has.
  for (int birth = 0; birth < 60; ++birth) EXPECT_TRUE(names.insert(addHero(makeChild(father, mother))->Name).second);
}

TEST(ShippedScenario, EveryMainCityCanMakeAWholeOfficer) {
  const auto story = loadScenario();
  for (City city : getAllCity(*story, Look::mainCity))
    for (const char* sex : {"男", "女"}) {
      // Every main city is tried with both sexes, because names, portraits and figures depend on
      // culture and sex: a gap in the shipped tables would show up as an empty field here.
      const HeroRow made = makeHero2GiveFriendly(city, Calling::allRound, true, sex);
      ASSERT_FALSE(made.Name.empty() || made.Name2.empty() || made.FamilyName.empty() || !made.ThumbPath)
          << city.Name() << sex;
      ASSERT_TRUE(story->reference.hero_solo.has(made.SoloID)) << made.SoloID.text();
    }
}
