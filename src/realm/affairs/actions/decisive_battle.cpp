#include "realm/affairs/actions/decisive_battle.hpp"

#include "realm/affairs/soldiering/recovery.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/army/status.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/health.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"
#include "store/turn_state.hpp"

void DecisiveBattle::fields(Fields& f) {
  using Self = DecisiveBattle;
  F(influence, "influence"), F(target_influence, "influence"), F(capital, "city"), F(city, "city");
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

// His people would else fall ill, or his armies cheer, for no reason that he knows of.
void tellPlayer(const std::string& stakes, Influence winner, Influence loser) {
  const bool isWon = isInfluence2Player(winner);
  if (!isWon && !isInfluence2Player(loser)) return;
  const std::string outcome = isWon ? "尽归我方。我军士气大振，" + loser->InfluenceName + "官员皆受重伤，各城大乱。"
                                    : "尽归" + winner->InfluenceName + "。我方官员皆受重伤，各城大乱。";
  addEvent(winner.story(), {.title = "两军约战",
                            .content = "九十天期满，" + stakes + outcome,
                            .image = isWon ? "images/event/triumph" : "images/event/wounded"});
}

}  // namespace

void refreshDecisiveBattle(Action action) {
  StoryInfo& story = action.story();
  const auto battle = decode<DecisiveBattle>(action->Content);
  const Influence proposer = story.influences[battle.influence];
  const Influence opponent = story.influences[battle.target_influence];
  const Influence winner = story.cities[battle.capital].influence();
  if (!proposer || !opponent || proposer == opponent || story.cities[battle.city].influence() != winner) return;
  if (winner != proposer && winner != opponent) return;
  const Influence loser = winner == proposer ? opponent : proposer;
  triumph(winner);
  despair(loser);
  tellPlayer(story.cities[battle.capital].Name() + "、" + story.cities[battle.city].Name(), winner, loser);
}
