/*
 * Checks what an officer's life leaves behind: past service, journeys, records, skill use, tags
 * and land. The tests write through the setters and then read back through the getters or straight
 * from the officer's extra data. What recurs is whether a repeated entry adds up, as records do,
 * or is kept once, as tags are.
 */
#include "realm/world/officer/history.hpp"

#include "realm/affairs/actions/journeys.hpp"
#include "realm/affairs/actions/travel.hpp"
#include "realm/affairs/life/coming_of_age.hpp"
#include "realm/world/officer/estates.hpp"
#include "realm/world/officer/tags.hpp"
#include "support/officer_fixture.hpp"

using History = OfficerFixture;

TEST_F(History, ALoyalServantHasOneLordOrHasStayedThreeYears) {
  // An empty service history does not count as loyalty.
  EXPECT_FALSE(isOnlyService2Influence(hero));
  const struct {
    const char* former;
    int roundsAgo;
    bool loyal;
  } cases[] = {{"汉", 72, true}, {"楚", 107, false}, {"楚", 108, true}};
  for (const auto& career : cases) {
    // Without this the careers of earlier rows would pile up and decide the result.
    hero.edit().extra.influence.clear();
    setHistory2Influence(hero, story.round() - 500, "", career.former);
    setHistory2Influence(hero, story.round() - career.roundsAgo, "", "汉");
    EXPECT_EQ(isOnlyService2Influence(hero), career.loyal) << career.roundsAgo;
  }
}

TEST_F(History, SonsAndGovernorsWhoHaveTravelledHaveAPlaceInTheHalls) {
  const Hero son = childOf(lord, "H4", 19);
  son.edit().HealthyID = HeroLife::child;
  // The son is 19 but still marked as a child. Once this has brought him of age he counts as
  // serving one lord, although no service was entered by hand.
  refreshChildrenStatus(son);
  EXPECT_TRUE(isOnlyService2Influence(son));

  const City frontier = city("C3", han);
  for (int journey = 0; journey < 2; ++journey) {
    setHeroMove2CityLeaderAction(son, capital->ID, frontier->ID, 1, GovernorJourney::samePlan, 0, 0);
    // The call above only lays down an action; the son takes his post when the action is
    // refreshed. The second journey must leave the count of governor entries at 1.
    for (Action arrival : story.actions.all()) refreshHeroMove2Leader(arrival);
    EXPECT_EQ(frontier.Leader(), son);
    EXPECT_EQ(getCount2History(son, LifeEvent::governor), 1);
    frontier.LeaderID({});
  }
}

TEST_F(History, RecordsAddUpAndOlderKeysAreCarriedOn) {
  setRecord(hero, "R22"_id, 0, 1);
  setRecord(hero, "R22"_id, 0, 1);
  EXPECT_EQ(getCount2Record(hero, "R22"_id), 0);
  EXPECT_EQ(getAdd2Record(hero, "R22"_id), 2);

  // This officer is loaded with the older keys under PhotoPath. New use must add to them: the
  // count goes from 3 to 4, and 40 kills plus 10.7 read as 50, the fraction being dropped. S2 is
  // not among his skills, so it gets no entry.
  const Hero veteran =
      officer("H4", capital, R"({"PhotoPath": {"skill": ["S1"], "skill_kills": {"S1": {"count": 3, "kill": 40}}}})");
  setHistory2Skill(veteran, "S1"_id, 10.7);
  setHistory2Skill(veteran, "S2"_id, 10);
  EXPECT_EQ(veteran->extra.skill_kills.size(), 1u);
  EXPECT_EQ(getHistory2SkillCount(veteran, "S1"_id), 4);
  EXPECT_EQ(getHistory2SkillKill(veteran, "S1"_id), 50);

  setHistory2Offical(rival, 0, "楚", "令尹");
  EXPECT_TRUE(rival->extra.influence_offical.empty());
}

TEST_F(History, OnlyThePlayersOfficersRememberEverything) {
  for (int round = 0; round < 150; ++round)
    for (Hero anybody : {hero, rival}) setHistory(anybody, round, "战");
  EXPECT_EQ(hero->extra.history.front().r, 0);
  // Of 150 entries, rounds 0 to 149, the rival keeps the last hundred, so his oldest is round 50.
  EXPECT_EQ(rival->extra.history.front().r, 50);
  EXPECT_EQ(getCount2History(hero, {}), 0);
}

TEST_F(History, TagsAndMarksAreKeptOnce) {
  for (const char* tag : {"理政", "将帅", "理政", ""}) addHeroTag(hero, tag);
  EXPECT_THAT(hero->extra.hero_tag, testing::ElementsAre(Id("理政"), Id("将帅")));
  setGetPosition(hero, true);
  // Marking twice and clearing once must leave no mark, which would fail if the second call had
  // stored another.
  setGetPosition(hero, true);
  EXPECT_TRUE(isGetPosition(hero));
  setGetPosition(hero, false);
  EXPECT_FALSE(isGetPosition(hero));
}

TEST_F(History, ConfiscationGivesLandAndServantsBack) {
  addExtraContent2NewHero(hero, capital->ID);
  // Half of the estate lies in a city that does not exist. It still counts in the total of 600,
  // but on confiscation only the capital gets its 300 of land and 20 people back; the rest
  // vanishes without an error.
  for (Id place : {Id(capital->ID), "GONE"_id}) {
    addHero2CityExtraContent(hero, &Estate::area, place, 300);
    addHero2CityExtraContent(hero, &Estate::servant, place, 20);
  }
  EXPECT_EQ(getHeroArea(hero), 600);
  clearHeroArea(hero);
  clearHeroServant(hero);
  EXPECT_EQ(capital->Area, 100300);
  EXPECT_EQ(capital->People, 100020);
  EXPECT_EQ(getHeroArea(hero) + getHeroServant(hero), 0);
  EXPECT_EQ(getHeroMoney(hero), 10);
}
