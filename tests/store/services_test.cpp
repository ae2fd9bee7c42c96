/*
 * Checks functions of the store that list, find, create and clear records, mainly on small stories
 * that the tests fill themselves. A test starts from a bare StoryInfo, or from a SmallRealm when
 * it needs linked rows. Several then advance the round or edit a row and ask the same function
 * again, so that the second answer shows whether lists and indexes followed the change.
 */
#include <gmock/gmock.h>

#include "base/text.hpp"
#include "store/actions.hpp"
#include "store/armies.hpp"
#include "store/check.hpp"
#include "store/cities.hpp"
#include "store/dialogue.hpp"
#include "store/factions.hpp"
#include "store/families.hpp"
#include "store/fixed_data.hpp"
#include "store/history.hpp"
#include "store/json_rows.hpp"
#include "store/names.hpp"
#include "store/officers.hpp"
#include "support/small_realm.hpp"

using testing::ElementsAre;

namespace {

// Joins the IDs without a separator, so tests use one-letter IDs: "AC" means row A, then row C,
// and comparing it checks the order too.
template <class R> std::string idsOf(const std::vector<const R*>& rows) {
  std::string ids;
  for (const R* row : rows) ids += row->ID.text();
  return ids;
}

// addRow answers with a problem text, empty on success. A failed ASSERT leaves only this function:
// the remaining rows are skipped while the calling test goes on.
void fill(AnyTable& table, std::initializer_list<const char*> rows) {
  for (const char* row : rows) ASSERT_EQ(addRow(table, row), "");
}

}  // namespace

TEST(Looks, BelongToTheirGroups) {
  const std::pair<const char*, std::vector<int>> cases[] = {
      {"N100", {1, 3, 5, 14, 16, 38, 47, 49, 56, 64, 68, 84}},
      {"N103", {4, 38, 44, 47, 48, 65, 73, 74, 88}},
      {"L2", {1, 2, 3, 13, 15, 38, 49, 57, 64, 67, 71, 78, 79, 90}},
      {"L500", {4, 38, 44, 47, 48, 65, 70, 75, 81}},
      {"L501", {80, 81}},
      {"L1060", {61, 63, 66}},
      {"L99", {}},
      {"", {}}};
  for (const auto& [look, expected] : cases) {
    std::vector<int> groups;
    for (int group = 0; group < 128; ++group)
      if (lookGroups(Id(look))[group]) groups.push_back(group);
    EXPECT_EQ(groups, expected) << look;
  }
}

TEST(Services, TheRoundAfterTheYearMinusOneIsInTheYearOne) {
  StoryInfo story;
  // One round after -1 would be round 0, but the count skips year zero: with 36 rounds to a year,
  // year one begins at round 36.
  story.config->GameRound = -1;
  story.updateRound(1);
  EXPECT_EQ(story.round(), 36);
}

TEST(Services, ListsLeaveOutTheUnborn) {
  SmallRealm realm;
  const City city = realm.city("C1", realm.faction("Z1"));
  const Hero dead = realm.officer("H1", city, R"({"HealthyID": "H3"})");
  const Hero unborn = realm.officer("H2", city, R"({"OfficalID": "O1,O2"})");
  // Born one round from now, so absent until the round advances. When the round equals BirthRound
  // the officer counts as born.
  unborn.edit().BirthRound = realm.story.round() + 1;
  EXPECT_THAT(getAllHero(realm.story), ElementsAre(dead));
  EXPECT_THAT(getCityHero(realm.story, "C1"_id), ElementsAre(dead));
  EXPECT_FALSE(getInfluenceHero2Offical(realm.story, "Z1"_id, "O2"_id));

  realm.story.updateRound(1);
  EXPECT_THAT(getInfluenceHero(realm.story, "Z1"_id), ElementsAre(dead, unborn));
  EXPECT_EQ(getInfluenceHero2Offical(realm.story, "Z1"_id, "O2"_id), unborn);
  EXPECT_FALSE(getInfluenceHero2Offical(realm.story, "Z2"_id, "O2"_id));
}

TEST(Services, APairHasOneRelationAndOnlyWritingMakesIt) {
  StoryInfo story;
  EXPECT_EQ(readLeague(story, "C1"_id, "C2"_id).Friendly, 49);
  EXPECT_FALSE(getInfluenceLeague(story, "C1"_id, "C1"_id) || getInfluenceLeague(story, "C1"_id, {}));
  EXPECT_EQ(story.leagues.size(), 0u);

  const League league = getInfluenceLeague(story, "C2"_id, "C1"_id);
  EXPECT_EQ(league->ID, "C2C1"_id);
  EXPECT_EQ(getInfluenceLeague(story, "C1"_id, "C2"_id), league);
  // The 80 is added, not assigned: 49 + 80 = 129, which is capped at 100.
  setInfluenceLeagueFriendly(league, 80);
  EXPECT_EQ(readLeague(story, "C1"_id, "C2"_id).Friendly, 100);

  const League other = getInfluenceLeague(story, "C2"_id, "C3"_id);
  // C1 is the second half of C2C1, so clearing must look at both sides of a pair, and C2C3 has to
  // survive.
  clearInfluenceLeague(story, "C1"_id);
  EXPECT_TRUE(other && !league);
}

TEST(Services, AnIdIsNeverGivenTwice) {
  StoryInfo story;
  fill(story.families, {R"({"ID": "F1"})"});
  const Id family = addHeroFamily(story, {.Family = "刘邦"});
  EXPECT_EQ(story.families.size(), 2u);
  clearHeroFamily(story, "F1"_id);
  EXPECT_EQ(story.families[family].Family, "刘邦");

  const Influence fallen = addInfluence(story, {});
  story.influences.remove(fallen);
  // A new ID must not be derived from the remaining rows alone. The removed row stays readable,
  // which gives the ID to compare with.
  EXPECT_NE(addInfluence(story, {})->ID, fallen->ID);
}

TEST(Services, ProcessesAreFoundByWhatTheirContentNames) {
  SmallRealm realm;
  const City west = realm.city("C1");
  const City east = realm.city("C2");
  const Json content{R"({"city": "C1", "own": [1]})"};
  const Action first = addAction(realm.story, "R2"_id, 10, content);
  const Action second = addAction(realm.story, "R1"_id, 10, content);
  const Action twin = addAction(realm.story, "R1"_id, 10, content);
  EXPECT_THAT(twin->ID.text(), testing::MatchesRegex("R[0-9a-f]{40}"));
  // The result keeps table order, not the order of the styles asked for: the R2 action was added
  // first and comes first.
  EXPECT_THAT(getAction2Styles(realm.story, {"R1"_id, "R2"_id}), ElementsAre(first, second, twin));
  EXPECT_EQ(findAction(west, "R1"_id), second);

  auto moved = decode<ActionContent>(second->Content);
  moved.city = east->ID;
  second.Content(encode(moved));
  // With the twin left in place, the last search for R1 in the west would still find an action.
  deleteAction(twin);
  EXPECT_EQ(second->Content->text, R"({"city":"C2","own":[1]})");
  EXPECT_EQ(findAction(east, "R1"_id), second);
  EXPECT_FALSE(findAction(west, "R1"_id) || findAction(City(), "R1"_id));
}

TEST(Services, ArmiesAreFoundWhereverTheyHaveGone) {
  SmallRealm realm;
  const City city = realm.city("C1");
  const auto armyAt = [&](const char* id, MapPoint point) {
    const Army army = realm.army(id, {}, R"({"Position": "", "isOut": 1})");
    army.point(point);
    return army;
  };
  const Army east = armyAt("A1", {1100, 500}), west = armyAt("A2", {1000, 520}), outside = armyAt("A3", {-30, -30});
  const auto near = [&](MapPoint point) { return getArmiesNear(realm.story, point, 100); };
  // A1 is about 77 points away and A2 about 25, yet A1 comes first, since nothing is sorted by
  // distance.
  EXPECT_THAT(near({1024, 512}), ElementsAre(east, west)) << "in table order, whatever squares they stand on";
  EXPECT_THAT(near({0, 0}), ElementsAre(outside));
  east.point({5000, 5000});
  // An army with a city as its Position is no longer found on the map. The last search lies
  // exactly 100 points from A1, so the radius includes its edge.
  west.Position(city->ID);
  EXPECT_THAT(near({1024, 512}), ElementsAre());
  EXPECT_THAT(near({5000, 5100}), ElementsAre(east));
}

TEST(Services, EveryDayBegunCountsOnTheWay) {
  SmallRealm realm;
  const City from = realm.city("C1", {}, R"({"PositionX": 0, "PositionY": 0})");
  const City to = realm.city("C2", {}, R"({"PositionX": 1001, "PositionY": 0})");
  EXPECT_EQ(getDays4Citys(from, to), 3);
  EXPECT_EQ(getDays4Citys(from, {}), 0);
}

TEST(Services, EventsFitPlaceSeasonSceneAndTime) {
  StoryInfo story;
  story.config->GameRound = 39;
  // A begins and ends on the current round and still fits, so both bounds are inclusive; B ended a
  // round earlier. A column left out sets no condition, and a list may end in a comma.
  fill(story.reference.events_inside,
       {R"({"ID": "A", "BeginRound": 39, "EndRound": 39})", R"({"ID": "B", "EndRound": 38})",
        R"({"ID": "C", "EndRound": 99, "Season": "3,1,", "Scene": "inn,", "Position": "C1"})",
        R"({"ID": "D", "EndRound": 99, "Season": "2,"})"});
  EXPECT_EQ(idsOf(getEventCityInside(story, "C1"_id, "inn")), "AC");
  EXPECT_EQ(idsOf(getEventCityInside(story, "C2"_id, "inn")), "A");
  EXPECT_EQ(idsOf(getEventCityInside(story, "C1"_id, "gate")), "A");
}

TEST(Services, LinesFitTheirSpeaker) {
  StoryInfo story;
  fill(story.reference.hero_dialog,
       {R"({"ID": "A", "Type": "T1"})", R"({"ID": "B"})", R"({"ID": "C", "Type": "T1", "Personality": "P2,P1"})",
        R"({"ID": "D", "Type": "T1", "Personality": "P2"})", R"({"ID": "E", "Type": "T1", "isLeader": 1, "Sex": "女"})",
        R"({"ID": "F", "Type": "T1", "isLeader": 0})", R"({"ID": "G", "Type": "T1", "CultureID": "C2"})"});
  // C fits because its list contains P1. B falls out for want of a type, and F because an explicit
  // isLeader of 0 demands a non-leader, whereas a missing isLeader demands nothing.
  const SpeakerTraits queen{.type = "T1", .isLeader = true, .sex = "女", .personality = "P1"_id, .culture = "C1"_id};
  EXPECT_EQ(idsOf(getHeroDialog(story, queen)), "ACE");
}

TEST(Services, NamesComeFromTheirCultureAndSex) {
  StoryInfo story;
  fill(story.reference.hero_lastname,
       {R"({"ID": "A", "LastName": "雉", "Sex": "女"})", R"({"ID": "B", "LastName": "邦"})",
        R"({"ID": "C", "LastName": "冒顿", "CultureID": "C2"})"});
  fill(story.reference.hero_name2,
       {R"({"ID": "A", "Name2": "子", "Name3": "房"})", R"({"ID": "B", "Name2": "伯", "Name3": "符"})",
        R"({"ID": "C", "Name2": "昭", "Name3": "君", "Sex": "女"})"});
  std::set<std::string> names, daughters;
  // Name2 and Name3 may come from different rows, which gives 2 x 2 = 4 names for men. With even
  // odds, fifty draws miss a given one with a chance below one in a million.
  for (int i = 0; i < 50; ++i) {
    names.insert(getHeroLastName_Random(story, "", "C1"_id));
    names.insert(getHeroName2_Random(story, "", "C1"_id));
    daughters.insert(getHeroName2_Random(story, "女", "C1"_id));
  }
  EXPECT_THAT(names, testing::UnorderedElementsAre("邦", "子房", "子符", "伯房", "伯符"));
  EXPECT_THAT(daughters, testing::UnorderedElementsAre("昭君"));
  EXPECT_EQ(getHeroFamilyName_Random(story, "C1"_id), "");
  EXPECT_FALSE(getHeroGift_Random(story));
}

TEST(Services, RecordsKeepOneRowADateNewestFirst) {
  StoryInfo story;
  // Statistics keep one row a round, so the second 71 adds none. Achievements keep one a year: 36
  // to 71 is year one, where 71 takes the place of 36, and 72 begins year two.
  for (const int round : {36, 71, 71, 72}) {
    story.config->GameRound = round;
    addInformationStatistic(story, {.AllPeople = 1.0 * round});
    addPlayerAchievement(story, {.People = 1.0 * round});
  }
  ASSERT_EQ(getInformationStatistic(story).size(), 3u);
  EXPECT_EQ(getInformationStatistic(story).front()->AllPeople, 72);
  ASSERT_EQ(getPlayerAchievement(story).size(), 2u);
  EXPECT_EQ(getPlayerAchievement(story).back()->People, 71);
  EXPECT_FALSE(getPlayerAchievementByRound(story, 3));
}

TEST(Services, OldSnapshotsOfTheMapAreThinnedToOneAYear) {
  StoryInfo story;
  // The loop covers the years 1 to 30 with twelve snapshots each. The latest ten years keep all
  // twelve, the twenty before them one each: 20 + 120 = 140 rows.
  for (int round = 38; round < 31 * roundsPerYear; round += roundsPerMonth) {
    story.config->GameRound = round;
    addThumbVicissitude(story, {"[]"});
  }
  EXPECT_EQ(story.realmMaps.size(), 20u + 10 * 12);
}

TEST(Services, CorrectionsReachOnlyTheirScenario) {
  SmallRealm realm;
  const Hero hero = realm.officer("H41", realm.city("C1"));
  fixedData(realm.story);
  EXPECT_TRUE(hero->extra.army_style_building.empty());
  realm.story.config->ID = "SP02"_id;
  fixedData(realm.story);
  EXPECT_THAT(*hero->extra.army_style_building, ElementsAre("B005"_id));
}

TEST(Services, AnOutlineTellsWhatHasChangedSinceItWasTaken) {
  SmallRealm realm;
  for (const char* id : {"C1", "C2", "C3"}) realm.city(id);
  const std::string former = outline(realm.story.cities), fields = listFields(realm.story.cities);
  // Stands for an outline taken when the column had another name. The spaces around Tax keep
  // longer names that contain it untouched.
  const std::string renamed = ReplaceAll(fields, " Tax ", " Toll ");
  EXPECT_EQ(compareOutline(realm.story.cities, former, renamed), "city: Tax (new) Toll (gone)");
  realm.story.cities["C2"_id].edit().Tax = 9;
  EXPECT_EQ(compareOutline(realm.story.cities, former, fields), "city C2: Tax");
  realm.story.cities["C3"_id].edit().People = 7;
  // With one changed row the report names it; with two it drops the IDs and gives only the
  // columns.
  EXPECT_EQ(compareOutline(realm.story.cities, former, fields), "city: People Tax");
  realm.city("C4");
  EXPECT_THAT(compareOutline(realm.story.cities, former, fields), testing::StartsWith("city, 4 rows against 3: "));
}
