#include "realm/actions/decisive_battle.hpp"

#include "realm/army/codes.hpp"
#include "realm/army/dismissal.hpp"
#include "realm/army/recovery.hpp"
#include "realm/army/status.hpp"
#include "realm/army/troops.hpp"
#include "realm/city/codes.hpp"
#include "realm/faction/faction.hpp"
#include "realm/officer/health.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"
#include "store/turn_state.hpp"

void DecisiveBattle::fields(Fields& f) {
  using Self = DecisiveBattle;
  F(influence, "influence"), F(target_influence, "influence"), F(capital, "city"), F(city, "city"), F(towers, "army");
}

namespace {

void triumph(Influence winner) {
  for (Army army : getInfluenceArmy(winner, {armyType::battle})) {
    setArmyRecoverFull(army);
    if (!army->isOut) continue;
    setArmyEncourage(army, daysPerRound);
    army.edit().Morale = 100;
  }
}

void despair(Influence loser) {
  for (Hero officer : getFreeOfficers(loser)) imposeHeroStatus(officer, HeroStatus::badlyHurt);
  for (City city : getInfluenceCity(loser)) loser.story().turn.objCityStatus[city->ID] = cityEvent::riot;
}

// Their men were called up for the battle alone, and belong to no city.
void clearRoad(StoryInfo& story, const std::vector<Id>& towers) {
  for (Id id : towers)
    if (const Army tower = story.armies[id]) {
      clearArmyCount(tower);
      setArmyDismiss(tower);
    }
}

}  // namespace

void refreshDecisiveBattle(Action action) {
  StoryInfo& story = action.story();
  const auto battle = decode<DecisiveBattle>(action->Content);
  clearRoad(story, battle.towers);
  const Influence proposer = story.influences[battle.influence];
  const Influence opponent = story.influences[battle.target_influence];
  const Influence winner = story.cities[battle.capital].influence();
  if (!proposer || !opponent || proposer == opponent || story.cities[battle.city].influence() != winner) return;
  if (winner != proposer && winner != opponent) return;
  triumph(winner);
  despair(winner == proposer ? opponent : proposer);
}
