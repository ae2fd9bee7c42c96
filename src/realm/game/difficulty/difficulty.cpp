/*
 * Turns the chosen terms into the opening state of a new game. The rules and the player's stocks
 * and land come first, then the rivals' capitals and leagues, then the cities' treasuries and
 * soil, and last the officers' records and the first tiers. Treasuries are reckoned from the
 * cities' values, so they must follow the step that raises the rival capitals. The mark
 * difficulty_set in the story's rules keeps this from running twice.
 */
#include "realm/game/difficulty/difficulty.hpp"

#include <cmath>

#include "base/calendar.hpp"
#include "base/lists.hpp"
#include "realm/affairs/achievements/evaluation.hpp"
#include "realm/world/city/land_system.hpp"
#include "realm/world/city/level.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/common/game_rules.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/officer/history.hpp"
#include "store/factions.hpp"
#include "store/officers.hpp"
#include "store/story.hpp"

namespace {

void governPerfectly(City capital) {
  constexpr double best = 999;
  // ShengYu stays as it was, though it counts towards the treasury in firstTreasury.
  for (CityValue value : governanceValues)
    if (value != &CityRow::ShengYu) capital.edit().*value = best;
}

void formLeagues(Influence player, const std::vector<Influence>& rivals, Leagues leagues) {
  const auto ally = [](Influence one, Influence other, int years) {
    setInfluenceLeague(one, other->ID, 100, Tie::league, years * roundsPerYear);
  };
  // Under asTheyAre neither branch makes a league. Under againstPlayer the inner loop starts after
  // i, so that each pair is joined once: four rivals give 3 + 2 + 1 = 6 leagues.
  for (std::size_t i = 0; i < rivals.size(); ++i) {
    if (leagues == Leagues::withPlayer) ally(rivals[i], player, 3);
    if (leagues != Leagues::againstPlayer) continue;
    for (std::size_t later = i + 1; later < rivals.size(); ++later) ally(rivals[i], rivals[later], 100);
  }
}

// With 10000 people, a level value of 4, GongYi 100, 5 officials and the other values at 0, wealth
// is 1 + 0.2 + 0.05 = 1.25 and the treasury 10000 * 2 * 1.25 = 25000.
double firstTreasury(City city) {
  const auto officials = static_cast<double>(getCityHero2Offical(city).size());
  const double wealth = 1 + 0.002 * city->GongYi + 0.001 * city->YiShu + 0.001 * city->KaiHua + 0.002 * city->HangHai +
                        0.002 * city->XueShu + 0.0003 * city->GongYe + 0.0005 * city->ShangYe + 0.0006 * city->ShengYu +
                        0.01 * officials;
  return city->People * std::sqrt(getCityLevelValue(city)) * wealth;
}

void endowCity(City city) {
  const GameRules& rules = city.story().config->rules;
  if (city.isMatchCityLook(Look::mainCity)) setNextNeed(city);
  if (isAnyLook(city, {Look::mainCity, Look::minorPlace}))
    city.edit().extra.money = std::floor(firstTreasury(city) * getPlentyFactor(rules.coin_level));
  // Rounds up to hundredths: soil 0.75 at a factor of 1.5 gives 1.125 and is stored as 1.13. At
  // factor 1 the step is skipped, which leaves finer soil values unrounded.
  if (const double plenty = getPlentyFactor(rules.earth_level); plenty != 1)
    city.edit().extra.earth = std::ceil(city->extra.earth * plenty * 100) * 0.01;
}

}  // namespace

void applyDifficulty(StoryInfo& story, const Difficulty& choices) {
  const Influence player = story.player();
  GameRules& rules = story.config->rules;
  if (!player || rules.difficulty_set > 0) return;
  rules.difficulty_set = 1;
  rules.need_resource = choices.nNeedResource;
  story.config->NoDead = choices.nNoDead;

  setFood(player, amountOf(choices.nAddFood, player->Food));
  setMoney(player, amountOf(choices.nAddMoney, player->Money));
  player.edit().FarmLandSystem = choices.nFarmLandSystem;
  // The new land system must already stand in the faction's row, since this call is given the
  // place but no system.
  for (City place : getInfluenceCity(player)) fitLandToSystem(place);

  const auto rivals = filtered(getAllInfluence2Show(story), [](Influence one) { return !isInfluence2Player(one); });
  for (Influence rival : rivals)
    if (const City capital = getCapital(rival); capital && choices.nEnemyCapitalMaxProperty) governPerfectly(capital);
  formLeagues(player, rivals, choices.nEnemyLeague);

  for (City city : story.cities.all()) endowCity(city);
  for (Hero hero : getAllHero(story)) openServiceRecord(hero);
  passFirstTiers(story);
}

// Rounds up, so a fifth of 1001 is 201; Bonus::none gives 0.
double amountOf(Bonus bonus, double stock) {
  return std::ceil(stock * (bonus == Bonus::half ? 0.5 : bonus == Bonus::fifth ? 0.2 : 0));
}

double getPlentyFactor(double level) { return byLevel(level, {1, 1.2, 1.5, 1.8, 2}, 1); }
