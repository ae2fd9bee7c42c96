// Whole games on the shipped scenario.
#include <gmock/gmock.h>

#include "base/folders.hpp"
#include "base/lists.hpp"
#include "realm/faction/faction.hpp"
#include "realm/officer/identity.hpp"
#include "realm/officer/whereabouts.hpp"
#include "realm/turn/turn.hpp"
#include "realm/turn/unattended.hpp"
#include "store/file.hpp"
#include "store/officers.hpp"
#include "support/scenario.hpp"
#include "support/temporary_root.hpp"

namespace {

std::unique_ptr<StoryInfo> newGame(Id faction, std::uint64_t seed) {
  auto story = loadScenario();
  story->config->InfluenceID = faction;
  story->random.state = seed;
  prepareGame(*story, true);
  return story;
}

void play(StoryInfo& story, int rounds) {
  while (rounds-- > 0) playUnattended(story);
}

// How often the realm says where he is: in a city, at the head of an army in the field, captive on a march, on a journey.
std::size_t countWhereabouts(Hero hero) {
  const StoryInfo& story = hero.story();
  const auto fielded = filtered(story.heroArmies.view(hero->ID), [](Army army) { return army->isOut > 0; });
  const bool travels = !hero->Position && story.heroActions.count(hero->ID) > 0;
  return (hero->Position ? 1 : 0) + fielded.size() + story.captiveArmies.count(hero->ID) + travels;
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
}

TEST(LongGame, AHundredYearsLeaveTheRealmInOrder) {
  const auto story = newGame("Z1"_id, 3);
  const std::string unbuilt = describe(findLostReferences(*story));  // neighbours that great works will found
  for (int year = 1; year <= 100; ++year) {
    play(*story, roundsPerYear);
    SCOPED_TRACE(year);
    for (Hero hero : filtered(getAllHero(*story), isAdult)) {
      ASSERT_EQ(countWhereabouts(hero), 1u) << hero->ID.text();
      ASSERT_LE(story->heroArmies.count(hero->ID), 1u) << hero->ID.text();
    }
    ASSERT_LT(story->actions.size(), 1000u) << "timed processes pile up";
  }
  EXPECT_EQ(describe(findLostReferences(*story)), unbuilt);
}

}  // namespace
