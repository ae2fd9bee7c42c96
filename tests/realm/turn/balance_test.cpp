// The shipped scenario is worth playing: nobody is ruined or made by doing nothing.
#include <gmock/gmock.h>

#include <map>

#include "base/lists.hpp"
#include "realm/army/troops.hpp"
#include "realm/faction/faction.hpp"
#include "realm/faction/food.hpp"
#include "realm/faction/income.hpp"
#include "realm/faction/scores.hpp"
#include "realm/turn/turn.hpp"
#include "realm/turn/unattended.hpp"
#include "store/cities.hpp"
#include "store/factions.hpp"
#include "store/news.hpp"
#include "support/scenario.hpp"
#include "support/told.hpp"

namespace {

using testing::AllOf;
using testing::Gt;
using testing::Lt;

// Plays a round, and counts what the player would have had to put away.
int playAndCountPopups(StoryInfo& story) {
  int popups = 0;
  for (Steps turn = playTurn(story); turn.next();) popups += story.news.famousSkill.has_value();
  popups += static_cast<int>(story.news.arrInformation.size());
  answerUnattended(story);
  return popups;
}

void expectPayAndFood(Influence faction) {
  ASSERT_GE(faction->Money, getInfluencePay(faction)) << faction->InfluenceName;
  ASSERT_GE(faction->Food, getUseFood(faction) * daysPerRound) << faction->InfluenceName;
}

TEST(Balance, TenYearsWithoutAPlayerLeaveEveryFactionAlive) {
  const auto story = newGame("GOD"_id, 5);
  std::map<std::string, double> peopleAtFirst;
  for (Influence faction : getAllInfluence2Show(*story)) peopleAtFirst[faction->ID.text()] = getPeopleCount(faction);

  int popups = 0;
  for (int round = 0; round < 10 * roundsPerYear; ++round) {
    popups += playAndCountPopups(*story);
    for (Influence faction : getAllInfluence2Show(*story)) ASSERT_NO_FATAL_FAILURE(expectPayAndFood(faction));
  }

  EXPECT_LT(popups, 220);  // fifty of them are the charts and the titles, ninety the omens
  for (Influence faction : getAllInfluence2Show(*story)) {
    SCOPED_TRACE(faction->InfluenceName);
    EXPECT_THAT(getPeopleCount(faction) / peopleAtFirst[faction->ID.text()], AllOf(Gt(1), Lt(2.6)));
    EXPECT_LT(faction->Money, 30 * 12 * getInfluenceAddMoney(faction)) << "more than thirty years' taxes";
  }
}

class IdleLord : public testing::TestWithParam<const char*> {};

TEST_P(IdleLord, LivesThroughHisFirstYear) {
  const auto story = newGame(Id(GetParam()), 5);
  const Influence player = story->player();
  const auto menInArmies = [&] { return sumOf(story->armies.all(), [](Army army) { return getArmyCount(army); }); };
  const double men = menInArmies();
  const double money = player->Money;
  const double people = getPeopleCount(player);

  int popups = 0;
  for (int round = 0; round < roundsPerYear; ++round) {
    popups += playAndCountPopups(*story);
    ASSERT_NO_FATAL_FAILURE(expectPayAndFood(player));
    ASSERT_FALSE(getFoodStatus(player).full) << "round " << round;
    for (City city : getInfluenceCity(player, Look::mainCity)) {
      ASSERT_GT(city->extra.food, 0) << city.Name();
      ASSERT_GT(city->extra.money, city->People / 4) << city.Name();
    }
  }

  EXPECT_LT(popups, roundsPerYear * 5 / 4);
  EXPECT_EQ(menInArmies(), men);
  EXPECT_THAT(player->Money / money, AllOf(Gt(2.0 / 3), Lt(2.5)));
  EXPECT_THAT(getPeopleCount(player) / people, AllOf(Gt(0.95), Lt(1.35))) << "some are conscripted";
}

// 秦, 项羽 and 刘邦; a single city, the 匈奴, the smallest granaries, and the poorest markets.
INSTANTIATE_TEST_SUITE_P(Balance, IdleLord, testing::Values("Z1", "Z3", "Z36", "Z10", "Z16", "Z20", "Z28"),
                         [](const auto& info) { return info.param; });

}  // namespace
