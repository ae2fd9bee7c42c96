// Whole games on the shipped scenario.
#include <gmock/gmock.h>

#include "base/folders.hpp"
#include "base/lists.hpp"
#include "realm/game/turn/turn.hpp"
#include "realm/game/turn/unattended.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/kin.hpp"
#include "store/file.hpp"
#include "store/officers.hpp"
#include "support/scenario.hpp"
#include "support/temporary_root.hpp"

namespace {

void play(StoryInfo& story, int rounds) {
  while (rounds-- > 0) playUnattended(story);
}

// All that the realm says of where he is: in a city, with an army in the field, captive on a march, on a journey.
std::vector<std::string> whereabouts(Hero hero) {
  const StoryInfo& story = hero.story();
  const auto takesHimAway = [](Action action) {
    return !isOneOf(action->Style, {actionStyle::chaos, actionStyle::sedition, actionStyle::rebellionPlot,
                                    actionStyle::embezzlement, actionStyle::landGrabbing, actionStyle::bullying});
  };
  std::vector<std::string> places;
  if (hero->Position) places.push_back("in " + hero->Position->text());
  else if (std::ranges::any_of(story.heroActions.view(hero->ID), takesHimAway)) places.emplace_back("on the road");
  for (Army army : story.heroArmies.view(hero->ID))
    if (army->isOut > 0) places.push_back("with " + army->Name + " " + army->ArmyType.text());
  for (Army army : story.captiveArmies.view(hero->ID)) places.push_back("captive of " + army->Name);
  return places;
}

bool holdsAnything(Hero hero) {
  const StoryInfo& story = hero.story();
  return hero.influence() ||
         story.heroArmies.count(hero->ID) + story.leaderCities.count(hero->ID) + story.captiveArmies.count(hero->ID) >
             0 ||
         !hero->OfficalID.empty() || !hero->extra.item.empty();
}

TEST(LongGame, SavingAndLoadingChangesNothing) {
  const TemporaryRoot root;
  const auto straight = newGame("Z36"_id, 7);
  auto interrupted = newGame("Z36"_id, 7);
  for (int rounds : {1, 4, 8, 13, 14}) {
    play(*straight, rounds);
    play(*interrupted, rounds);
    ASSERT_EQ(describe(compare(*straight, *interrupted)), "");
    ASSERT_EQ(saveData(*interrupted, getSavePath("midway.sqlite")), "");
    interrupted = loadStory(getSavePath("midway.sqlite")).story;
    ASSERT_TRUE(interrupted);
    prepareGame(*interrupted, false);
  }
  EXPECT_EQ(checksum(*straight), checksum(*interrupted));
  for (const AnyTable* table : straight->tables)
    EXPECT_TRUE(table->isFiled()) << "an index of " << table->name << " is wrong";
}

// No editor allows these, but a file may hold them: a rule that follows such links must come to an end.
TEST(LongGame, RingsOfFathersAndOfAttachedPlacesAreSurvived) {
  const auto story = loadScenario();
  const std::vector<Hero> officers = getAllHero(*story);
  const std::vector<City> places = story->influenceCities.of("Z36"_id);
  const auto nextInRingOfThree = [](const auto& records, std::size_t i) {
    return records[std::min(i / 3 * 3 + (i + 1) % 3, records.size() - 1)]->ID;
  };
  for (std::size_t i = 0; i < officers.size(); ++i) {
    officers[i].father(nextInRingOfThree(officers, i));
    officers[i].mother(officers[i]->ID);
  }
  for (std::size_t i = 0; i < places.size(); ++i) {
    places[i].BuildingID(nextInRingOfThree(places, i));
    places[i].edit().extra.upper_city = places[i].edit().extra.pass_main = places[i]->BuildingID;
  }
  story->config->InfluenceID = "Z36"_id;
  prepareGame(*story, true);
  EXPECT_EQ(getFamilyTree(officers.front()).size(), 3u);
  play(*story, 2 * roundsPerSeason);
}

TEST(LongGame, AHundredYearsLeaveTheRealmInOrder) {
  const auto story = newGame("Z1"_id, 3);
  const std::string unbuilt = describe(findLostReferences(*story));  // neighbours that great works will found
  for (int year = 1; year <= 100; ++year) {
    play(*story, roundsPerYear);
    SCOPED_TRACE(year);
    for (Hero hero : filtered(getAllHero(*story), isAdult)) {
      ASSERT_THAT(whereabouts(hero), testing::SizeIs(1)) << hero->ID.text() << " " << hero->IdentityID.text();
      ASSERT_LE(story->heroArmies.count(hero->ID), 1u) << hero->ID.text();
    }
    for (Hero dead : filtered(getAllHero(*story), std::not_fn(isLive)))
      ASSERT_FALSE(holdsAnything(dead)) << dead->ID.text();
    ASSERT_LT(story->actions.size(), 1000u) << "timed processes pile up";
  }
  for (const Fault& lost : findLostReferences(*story)) {
    const bool isMemory = lost.table == "hero" && lost.column == "PhotoPath" &&
                          lost.what.find("no hero") == lost.what.npos;  // grudges, estates
    EXPECT_TRUE(isMemory || unbuilt.find(lost.text()) != unbuilt.npos) << lost.text();
  }
  // A thousand places need a governor each; ten to fourteen thousand officers are usual.
  EXPECT_LE(std::ranges::count_if(getAllHero(*story), isAdult), 15000) << "officers pile up";
}

}  // namespace
