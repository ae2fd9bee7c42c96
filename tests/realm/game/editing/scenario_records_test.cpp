#include "realm/game/editing/scenario_records.hpp"

#include "realm/world/item/equipment.hpp"
#include "realm/world/officer/age.hpp"
#include "store/families.hpp"
#include "support/officer_fixture.hpp"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;
using ScenarioRecords = OfficerFixture;

TEST_F(ScenarioRecords, AnOwnOfficerEntersAtHisAgeInACityAndOnlyOnce) {
  for (const int age : {30, 60}) {
    HeroRow listed = toCustomHero(*rival, age);
    listed.ID = Id("U" + std::to_string(age));
    HeroRow row = fitToScenario(story, listed, HeroSource::customList);
    const Imported count = importHeroes(story, {Hero(&row), Hero(&row)});
    EXPECT_EQ(std::pair(count.added, count.failed), std::pair(1, 1));
    const Hero added = story.heroes[listed.ID];
    EXPECT_EQ(getHeroAge(added), age);
    EXPECT_NEAR(added->DeathRound - added->BirthRound, (std::max(age, 50) + 10) * 36, 360);
    EXPECT_TRUE(story.cities.has(added->Position));
    EXPECT_FALSE(added.influence());
  }
}

TEST_F(ScenarioRecords, ADeletedOfficerLeavesHisCityAndDissolvesHisFamily) {
  const Id family = addHeroFamily(story, {.HeroID = hero->ID});
  rival.family(family);
  capital.LeaderID(hero->ID);
  deleteScenarioHero(hero);
  EXPECT_FALSE(story.heroes.has("H3"_id));
  EXPECT_EQ(story.leaderCities.count("H3"_id), 0u);
  EXPECT_FALSE(story.families.has(family));
  EXPECT_EQ(story.familyHeroes.count(family), 0u);
}

TEST_F(ScenarioRecords, ADeletedOfficerLeavesHisLordTheTreasuresAndHisLieutenantTheArmy) {
  const Item sword = item("IN3", han, R"({"StyleID": "S2"})"), book = item("IN4", {}, R"({"StyleID": "S10"})");
  ASSERT_TRUE(addItem(hero, sword) && addItem(hero, book));
  book.edit().InfluenceID = {};
  const Army guard = army("A1", hero);
  const Hero lieutenant = officer("H4", capital);
  guard.LieutenantID(lieutenant->ID);
  HeroRow listed = *hero;
  deleteScenarioHero(hero);
  EXPECT_EQ(guard.Leader(), lieutenant);
  EXPECT_TRUE(sword->InfluenceID == han->ID && !sword->CityID);
  EXPECT_TRUE(book->DiscoverType == 1 && story.cities.has(book->CityID)) << "nobody's: it can be found";
  importHeroes(story, {Hero(&listed)});
  for (Item item : {sword, book}) EXPECT_TRUE(item.holder()->ID == listed.ID && item->DiscoverType == 0);
}

TEST_F(ScenarioRecords, LeadersAreNoMembersAndMembersBelongToOneFamily) {
  const Id first = addHeroFamily(story, {.HeroID = lord->ID}), second = addHeroFamily(story, {});
  setFamilyMembers(story, first, {hero});
  EXPECT_THAT(getFamilyLeaderCandidates(story), UnorderedElementsAre(lord, rival));
  EXPECT_THAT(getFamilyMemberCandidates(story, first), UnorderedElementsAre(hero, rival));
  EXPECT_THAT(getFamilyMemberCandidates(story, second), ElementsAre(rival));
  setFamilyMembers(story, first, {rival});
  EXPECT_THAT(getFamilyMembers(story, first), ElementsAre(rival));
  deleteFamily(story, first);
  EXPECT_THAT(getFamilyMemberCandidates(story, second), UnorderedElementsAre(lord, rival, hero));
}

TEST_F(ScenarioRecords, TreasuresAreListedAsTextAndTakeTheirBonusWithThem) {
  const Item sword = item("IN3", han, R"({"StyleID": "S2", "Power": 5})");
  const Item spear = item("IN12", han, R"({"StyleID": "S2"})"), book = item("IN4", han, R"({"StyleID": "S10"})");
  EXPECT_THAT(getScenarioItems(story), ElementsAre(book, spear, sword));
  const double bare = hero.Power();
  ASSERT_TRUE(addItem(hero, sword));
  deleteScenarioItem(sword);
  EXPECT_EQ(hero.Power(), bare);
  EXPECT_THAT(*hero->extra.item, IsEmpty());
}

}  // namespace
