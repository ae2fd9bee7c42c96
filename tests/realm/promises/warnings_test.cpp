// What the player loses to an enemy has been named to him: his rulers play, and each loss is looked up in the list that
// the counsellor had for the round.
#include <gtest/gtest.h>

#include "realm/game/turn/turn.hpp"
#include "realm/game/turn/unattended.hpp"
#include "realm/throne/steward/advice.hpp"
#include "realm/world/army/codes.hpp"
#include "simulate/plain_ruler.hpp"
#include "store/map_event.hpp"
#include "store/news.hpp"
#include "support/scenario.hpp"

namespace {

bool isNamed(const std::vector<Advice>& lines, Id id) {
  return std::ranges::any_of(lines, [id](const Advice& line) {
    const bool isOfArmy = line.kind == Advice::lostFight && line.army->ID == id;
    return isOfArmy || (isOneOf(line.kind, {Advice::siege, Advice::undefended}) && line.city->ID == id);
  });
}

TEST(Warnings, NameNineInTenOfTheCitiesAndArmiesThatFall) {
  int lost = 0, named = 0;
  const std::unique_ptr<StoryInfo> story = newGame("Z1"_id, 2);
  for (int round = 0; round < 2 * roundsPerYear; ++round) {
    giveOrders(*story);
    const std::vector<Advice> lines = getAdvice(story->player());
    std::vector<Id> own;
    for (City city : story->influenceCities.of(story->player()->ID))
      if (city.isMatchCityLook(Look::mainCity)) own.push_back(city->ID);
    for (Army army : story->armies.where([](Army army) { return army->ArmyType == armyType::battle; }))
      if (army.influence() == story->player()) own.push_back(army->ID);
    playTurn(*story).finish();
    for (const MapEvent& event : story->news.events)
      for (const Impact& impact : event.impacts)
        if (isOneOf(impact.outcome, {Impact::taken, Impact::destroyed}) && std::erase(own, impact.target) > 0) {
          lost += 1;
          named += isNamed(lines, impact.target);
        }
    answerUnattended(*story);
  }
  EXPECT_GT(lost, 50);
  EXPECT_GE(named, .9 * lost) << named << " of " << lost;
}

}  // namespace
