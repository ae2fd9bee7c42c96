/*
 * Checks offices and what hangs on them: attributes, skills, titles, eligibility, troops and pay.
 * addOffical grants an office with its gifts, and clearOffical or a newer office of the same type
 * takes them back, so most tests compare the officer before and after. Eligibility is a separate
 * question, answered by isMatchOffical and isMatchCityLeader.
 */
#include "realm/world/officer/offices.hpp"

#include "realm/world/faction/codes.hpp"
#include "realm/world/officer/command_size.hpp"
#include "realm/world/officer/estates.hpp"
#include "realm/world/officer/health.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/posts.hpp"
#include "realm/world/officer/salary.hpp"
#include "realm/world/officer/skills.hpp"
#include "support/officer_fixture.hpp"

using testing::ElementsAre;

// Adds three offices to the reference table: two of type 0, which are civil, and one of type 1,
// which is military. An officer holds one of each type at a time, so clerk and chancellor displace
// each other while general stands beside either.
class Offices : public OfficerFixture {
 protected:
  Offices() {
    auto& table = story.reference.influence_offical;
    table.add({.ID = clerk,
               .Offical = "长史,当户",
               .Type = 0,
               .Income = 50,
               .Control = 10,
               .Honor = 5,
               .Content = {.skill = {"S1"_id}, .formation = {"F1"_id}}});
    table.add({.ID = chancellor, .Offical = "丞相", .Type = 0, .Income = 400, .Knowledge = 3, .MinCredit = 1000});
    table.add({.ID = general, .Offical = "将军", .Type = 1, .Income = 100, .ArmyCount = 5000, .MinPower = 70});
  }
  static constexpr Id clerk = "X1"_id, chancellor = "X2"_id, general = "X3"_id;
};

TEST_F(Offices, ANewOfficeReplacesTheOneOfItsKind) {
  addSkill(hero, "S1"_id);
  // The offices are granted while he is dying and looked at once he is well, so the bonus must not
  // depend on his state at that moment: Control is 70 + 10. The repeated clerk adds nothing.
  setHeroStatus(hero, HeroStatus::dying);
  addOffical(hero, clerk);
  addOffical(hero, clerk);
  addOffical(hero, general);
  setHeroStatus(hero, HeroStatus::normal);
  EXPECT_THAT(attributesOf(hero), ElementsAre(80, 70, 70, 70));
  EXPECT_EQ(hero->Honor, 95);
  // One S1 is his own and one comes with the office. Losing the office must take away only its
  // share, which leaves 1 further down.
  EXPECT_EQ(isHaveSkill(hero, "S1"_id), 2);
  EXPECT_EQ(getHero2CityExtraContent(hero, capital->ID).people, 10);

  addOffical(hero, chancellor);
  EXPECT_THAT(*hero->OfficalID, ElementsAre(general, chancellor));
  EXPECT_THAT(attributesOf(hero), ElementsAre(70, 70, 70, 73));
  EXPECT_EQ(hero->Honor, 90);
  EXPECT_EQ(isHaveSkill(hero, "S1"_id), 1);
  EXPECT_EQ(isHaveFormation(hero, "F1"_id), 0);
  // Four grants so far but three entries, as being given an office he already held is not
  // recorded.
  ASSERT_EQ(hero->extra.influence_offical.size(), 3u);
  EXPECT_EQ(hero->extra.influence_offical.back().o, "丞相");

  clearOffical(hero, general);
  EXPECT_EQ(hero->ArmyCount, 10000);
  clearAllOffical(hero);
  EXPECT_EQ(hero.Knowledge(), 70);
  // The index from faction and office to officers has to be emptied along with the officer's own
  // list.
  EXPECT_EQ(story.officeHeroes.count(pairOf(hero->InfluenceID, chancellor)), 0u);
}

TEST_F(Offices, AnUnknownOfficeGivesNothingAndIsDroppedByTheNext) {
  addOffical(hero, clerk);
  addOffical(hero, "X9"_id);
  // Its type is not known, so it displaces nothing and stays beside the clerk. The next grant
  // drops it, while the clerk, being of another type than general, remains.
  EXPECT_THAT(*hero->OfficalID, ElementsAre(clerk, "X9"_id));
  addOffical(hero, general);
  EXPECT_THAT(*hero->OfficalID, ElementsAre(clerk, general));
}

TEST_F(Offices, TitlesAreInTheTongueOfTheFaction) {
  EXPECT_EQ(FullName2Offical(hero), "张良");
  EXPECT_EQ(getOfficalFullName(hero), getHeroIdentity(hero));
  addOffical(hero, clerk);
  addOffical(hero, general);
  // Only the military title stands before the name, though he is a clerk as well; the full title
  // below joins the two, the military one first.
  EXPECT_EQ(FullName2Offical(hero), "将军·张良");
  han.edit().CultureID = "C2"_id;
  EXPECT_EQ(getOfficalFullName(hero), "将军·当户");
  EXPECT_EQ(getOfficalFullName(lord), "君主");
  story.reference.hero_identity.add({.ID = HeroIdentity::consort, .Name = "君夫人,阏氏"});
  const Hero wife = officer("WIFE", capital, R"({"IdentityID": "I6"})");
  EXPECT_EQ(getHeroIdentity(wife), "阏氏");
  han.edit().CultureID = "C1"_id;
  EXPECT_EQ(getHeroIdentity(wife), "君夫人");
  han.edit().StyleID = factionRank::emperor;
  // At the rank of emperor the consort's title no longer follows the culture.
  EXPECT_EQ(getHeroIdentity(wife), "后妃");

  hero.edit().HealthyID = HeroLife::dead;
  // The title given after death takes the place of the offices, and it stays with him without a
  // faction, where the name of an office comes out empty.
  hero.edit().extra.dead_title = "文正";
  EXPECT_EQ(getOfficalFullName(hero), "文正");
  hero.InfluenceID({});
  EXPECT_EQ(FullName2Offical(hero), "文正·张良");
  EXPECT_EQ(getOfficalName2(hero, general), "");
}

TEST_F(Offices, DegreesAndMinimumsLimitAppointments) {
  const City village = city("C3", han, R"({"LookID": "L10"})");
  const struct {
    // The degree decides separately on the two kinds of office and on the two kinds of place to
    // govern. No degree at all bars nothing, while some degrees close every door but one.
    Origin origin;
    bool civil, military, city, village;
  } cases[] = {{Origin::none, true, true, true, true},
               {Origin::provincialGraduate, false, false, false, true},
               {Origin::tributeStudent, false, false, false, false},
               {Origin::law, true, false, true, true},
               {Origin::strategy, true, false, false, false},
               {Origin::martial, false, true, true, true}};
  for (const auto& may : cases) {
    SCOPED_TRACE(getOriginName(may.origin));
    setOrigin(hero, may.origin);
    EXPECT_EQ(isMatchOffical(hero, clerk), may.civil);
    EXPECT_EQ(isMatchOffical(hero, general), may.military);
    EXPECT_EQ(isMatchCityLeader(hero, capital), may.city);
    EXPECT_EQ(isMatchCityLeader(hero, village), may.village);
  }
  // One point below the MinPower of 70 is enough to be refused. The chancellor fails him on
  // MinCredit.
  lord.edit().basePower = 69;
  EXPECT_FALSE(isMatchOffical(lord, general));
  EXPECT_FALSE(isMatchOffical(lord, chancellor));
}

TEST_F(Offices, CommandGrowsWithRankOfficeAndMerit) {
  story.reference.influence_style.edit(han->StyleID)->ArmyCount = 30000;
  lord.edit().Credit = 1000;
  addOffical(lord, general);
  // His rank gives 30000 and the office 5000; the other 6000 are his own share, merit included.
  EXPECT_EQ(lord->ArmyCount, 41000);
  // Even this much merit takes an ordinary officer no further than 30000. The field is set
  // directly, so refreshArmyCount has to count anew.
  hero.edit().Credit = 99999;
  refreshArmyCount(hero);
  EXPECT_EQ(hero->ArmyCount, 30000);
}

TEST_F(Offices, PayIsTheSumOfItsPartsAndNeverNegative) {
  HeroRow& row = hero.edit();
  row.Income = 10;
  row.Credit = 1000;
  row.basePower = 150;
  row.BuBing = 30;
  row.GongYi = 13;
  han.edit().FoodPrice = 45;
  addOffical(hero, general);
  // 110 is his own income of 10 and the office's 100, and 333 is a third of his Credit, rounded
  // down. Food is what gets deducted, so a huge price would push the sum below zero, where it is
  // held at 0.
  EXPECT_EQ(getTotalIncome(hero), 110 + 333 + 2500 + 10 - 4);
  han.edit().FoodPrice = 100000;
  EXPECT_EQ(getTotalIncome(hero), 0);
}
