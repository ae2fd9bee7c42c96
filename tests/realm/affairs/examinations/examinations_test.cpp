#include "base/lists.hpp"
#include "realm/affairs/examinations/candidates.hpp"
#include "realm/affairs/examinations/cycle.hpp"
#include "realm/affairs/governing/buildings.hpp"
#include "realm/throne/city/demolition.hpp"
#include "realm/throne/officer/candidates.hpp"
#include "realm/throne/officer/palace_examination.hpp"
#include "realm/throne/orders/order.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/item/equipment.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/kin.hpp"
#include "realm/world/officer/skills.hpp"
#include "support/officer_fixture.hpp"
#include "support/told.hpp"

namespace {

using testing::AllOf, testing::HasSubstr, testing::StartsWith;

class Examinations : public OfficerFixture {
 protected:
  const City hall = facility("C3", capital, "L501"_id);
  int number = 10;

  Examinations() { han.edit().extra.open_examination = 1; }
  Hero candidate(Origin degree, const Attributes& attributes) {
    const Hero made = officer(fmt::format("H{}", number++), capital, R"({"IdentityID": "I9", "isShow": 0})");
    setOrigin(made, degree);
    setAttributes(made, attributes);
    return made;
  }
  void holdIn(int month) {
    while (story.date().month() != month || !story.date().isSecRoundOfMonth()) story.updateRound(1);
    refreshInfluenceExamination(story);
  }
};

TEST_F(Examinations, SchoolsDecideHowManyAreFound) {
  carryOut(ExaminationRules{.faction = han, .isSuspended = true});
  holdIn(0);
  EXPECT_TRUE(allTold(story).empty());
  carryOut(ExaminationRules{han});
  holdIn(0);
  EXPECT_THAT(lastTold(story).content, HasSubstr("共有0名"));
  facility("C4", capital, "L170"_id);
  for (Hero father : {lord, hero}) setAge(father, 45);
  hero.edit().FamilyName = "欧阳";
  holdIn(0);
  const std::vector<Hero> found = getExaminees(han, Origin::tributeStudent);
  EXPECT_EQ(found.size(), 34u);  // the root of 1100
  EXPECT_EQ(getHeroAge(found.back()), 18);
  ASSERT_EQ(getChildren(hero).size(), 1u);
  EXPECT_TRUE(getChildren(lord).empty());  // nobody from an examination stands in line to the throne
  const Hero son = getChildren(hero).front();
  EXPECT_THAT(son->Introduction, AllOf(StartsWith("欧阳" + son->Name), HasSubstr(getYeartoString(son->BirthRound))));

  while (getInfluenceHero2Examination(han).size() < 300) holdIn(0);
  holdIn(0);
  EXPECT_THAT(lastTold(story).content, HasSubstr("暂停举行"));
}

TEST_F(Examinations, TheBestPassAndASubjectNeedsItsExaminer) {
  const Hero scholar = candidate(Origin::tributeStudent, {30, 30, 60, 80}),
             rounded = candidate(Origin::tributeStudent, {50, 90, 50, 90});
  candidate(Origin::tributeStudent, {30, 30, 50, 70});
  scholar.edit().baseIntelligence = 70;
  holdIn(2);
  EXPECT_TRUE(allTold(story).empty());
  hero.OfficalID({"O193"_id});
  holdIn(2);
  EXPECT_EQ(originOf(scholar), Origin::classics);
  EXPECT_EQ(attributesOf(scholar), (Attributes{30, 30, 74, 96}));
  holdIn(6);
  EXPECT_EQ(attributesOf(rounded), (Attributes{52, 99, 52, 94}));
  holdIn(10);
  EXPECT_EQ(originOf(rounded), Origin::palaceGraduate);
  EXPECT_EQ(getExaminees(han, Origin::tributeStudent).size(), 1u);

  EXPECT_TRUE(carryOut(CandidateDecision{han, {rounded}}).done);
  EXPECT_TRUE(contains(getInfluenceHero(han), rounded));
}

TEST_F(Examinations, CandidatesStudyAndOnlyStudentsWithoutHopeGiveUp) {
  const Hero strong = candidate(Origin::martial, {120, 10, 70, 70}),
             graduate = candidate(Origin::provincialGraduate, {50, 50, 50, 50}),
             weak = candidate(Origin::tributeStudent, {50, 50, 50, 50}),
             prince = candidate(Origin::tributeStudent, {50, 50, 50, 50});
  prince.father(lord->ID);
  refreshHeroProperty2InfluenceExamination(strong);
  EXPECT_EQ(strong.Control(), 95);
  EXPECT_EQ(strong.Power(), 25);
  story.updateRound(roundsPerYear - 1);
  for (Hero one : {strong, graduate, weak, prince}) refreshHeroProperty2InfluenceExamination(one);
  EXPECT_EQ(getInfluenceHero2Examination(han), (std::vector{strong, graduate}));
  EXPECT_FALSE(weak);
  EXPECT_TRUE(isServant(prince) && prince.influence() == han);

  const City refuge = city("C9", han);
  capital.InfluenceID(chu->ID);
  refreshHeroProperty2InfluenceExamination(strong);
  EXPECT_EQ(strong->Position, refuge->ID);
  strong.InfluenceID({});
  refreshHeroProperty2InfluenceExamination(strong);
  EXPECT_TRUE(isSimple(strong) && strong->isShow == 1);
}

TEST_F(Examinations, ThePalaceExaminationIsHeldOnceAYear) {
  std::vector<Hero> sages;
  for (int place = 0; place < 99; ++place) {
    const Hero one = candidate(Origin::palaceGraduate, {70, 70, 90, 120. - place});
    one.edit().extra.skill.assign(HERO_SKILL_MANAGE.begin(), HERO_SKILL_MANAGE.end());
    if (place < 12) sages.push_back(one), one.edit().extra.quality = heroQuality::loyal;
  }
  PalaceExamination exam{hall, 2};
  EXPECT_THAT(whyRefused(exam), HasSubstr("不足百人"));
  candidate(Origin::law, {70, 70, 70, 70});
  EXPECT_EQ(whyRefused(exam), "金钱不足，需要经费30.0万两。");
  han.edit().Money = 300000;
  EXPECT_EQ(whyRefused(exam), "物资【毛笔】不足，需要100份。");
  receiveGoods(capital, exam.price().goods);

  EXPECT_THAT(carryOut(exam).text, testing::EndsWith("、【三甲】若干。"));
  EXPECT_EQ(exam.placed, sages);
  EXPECT_EQ(hall->extra.money, 300000);
  EXPECT_EQ(originOf(sages[0]), Origin::primus);
  EXPECT_EQ(getHeroItems(sages[0]).at(0)->extra.skill.size(), 32u);
  EXPECT_EQ(getHeroItems(sages[2]).at(0)->Name, "探花玉印");
  EXPECT_EQ(isHaveSkill(sages[0], heroSkill::eloquence), 3);
  EXPECT_THAT(sages[9]->Introduction, HasSubstr("二甲第10名"));
  EXPECT_EQ(whyRefused(exam), "本年度的殿试已经结束。");
}

TEST_F(Examinations, DemolishingTheHallGivesBackHalfItsMaterialsAndLeavesAnEmptySite) {
  const City inner = facility("INNER", capital, "L101"_id);
  inner.edit().extra.upper_city = hall->ID;
  EXPECT_FALSE(carryOut(BuildingDemolition{capital}).done);
  EXPECT_THAT(carryOut(BuildingDemolition{hall}).text, HasSubstr("砖块15000份"));
  EXPECT_EQ(getCitySpecialityCount2Name(capital, Id("木材")), 15000);
  EXPECT_TRUE(hall && isVacantPlot(hall) && inner);

  const City raised = facility("RAISED", capital, "L501"_id);
  raised.edit().extra.delete_enabled = 1;
  ASSERT_TRUE(carryOut(BuildingDemolition{raised}).done);
  EXPECT_FALSE(raised) << "it had no plot of its own";
}

}  // namespace
