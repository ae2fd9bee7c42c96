#include "realm/affairs/computer/joined_attack.hpp"

#include "base/extremes.hpp"
#include "base/lists.hpp"
#include "realm/affairs/computer/army_templates.hpp"
#include "realm/affairs/computer/job_holders.hpp"
#include "realm/affairs/computer/muster.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/reach.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/neighbours.hpp"
#include "realm/world/common/game_rules.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/ways/routes.hpp"
#include "store/story.hpp"

namespace {

constexpr int roundsOfGrace = 3 * roundsPerYear;
constexpr double oddsWanted = 3;

bool isMapCrowded(const StoryInfo& story) {
  const auto armies = story.armies.where([](Army army) { return isMilitary(army) && !isArmy2Player(army); });
  return static_cast<double>(armies.size()) > byLevel(story.config->rules.ai_level, {30, 50, 60, 80, 100}, 0);
}

struct Prize {
  City city;
  double need = 0;
};

// Of the cities that the player attacks with too few men, the one that lacks least.
Prize findPrize(const StoryInfo& story) {
  Map<double> needs;
  for (Army army : getInfluenceArmy(story.player())) {
    const City target = story.cities[army->AttackCity];
    if (!target || !isMilitary(army) || !isAttackEnabled2City(army, target)) continue;
    if (!needs.find(target->ID)) needs[target->ID] = oddsWanted * getArmyCount2Defense(target);
    needs[target->ID] -= getArmyCount(army);
  }
  Prize prize;
  for (const auto& [city, need] : needs)
    if (need > 0 && (!prize.city || need < prize.need)) prize = {story.cities[city], need};
  return prize;
}

City findStagingCity(Influence faction, City target) {
  const auto own = filtered(getNearCity(target), [&](City city) {
    return city.influence() == faction && city != target && city.isMatchCityLook(Look::mainCity) &&
           !findPath2City(city, target).empty();
  });
  return leastOf(own, [&](City city) { return distance(city.point(), target.point()); });
}

Hero takeBest(std::vector<Hero>& officers, double (Hero::*ability)() const) {
  const Hero best = greatestOf(officers, ability);
  removeFirst(officers, best);
  return best;
}

// None when the officers run out before all men have a leader.
std::vector<Draft> draftArmies(City staging, double men, std::vector<Hero> officers) {
  std::vector<Draft> drafts;
  while (men > 0) {
    if (officers.empty()) return {};
    Draft& draft = drafts.emplace_back(makeArmyToFight(staging));
    draft.appoint(ArmyPost::leader, takeBest(officers, &Hero::Control));
    const double size = std::min(men, getMaxArmyCount(draft.army()));
    if (!autoSetUpArmy(staging, draft.army(), size, Campaign::siege, true)) return {};
    men -= size;
  }
  for (Draft& draft : drafts) {
    draft.appoint(ArmyPost::lieutenant, takeBest(officers, &Hero::Power));
    draft.appoint(ArmyPost::counsellor, takeBest(officers, &Hero::Intelligence));
  }
  return drafts;
}

// Every city gives the same; what the small ones lack comes from the others.
void levy(const std::vector<City>& cities, double men) {
  const auto take = [&](City city, double wanted) { men -= takeFromGarrison(city, std::min(wanted, men)); };
  const double share = std::floor(men / static_cast<double>(cities.size()));
  for (City city : cities) take(city, share);
  for (City city : cities) take(city, getMenForSiege(city));
}

}  // namespace

void refreshInfluenceFocusAttackCity(Influence faction) {
  const StoryInfo& story = faction.story();
  if (getGameRounds(story) <= roundsOfGrace || isInfluence2Player(faction) || faction->extra.attack_switch > 0) return;
  const Prize prize = findPrize(story);
  const City staging = prize.city ? findStagingCity(faction, prize.city) : City();
  if (!staging || isMapCrowded(story)) return;
  const auto givers =
      filtered(getInfluenceCity(faction, Look::mainCity), [](City city) { return city->EventID != cityEvent::war; });
  if (sumOf(givers, getMenForSiege) < prize.need) return;

  std::vector<Hero> officers = getIdleOfficers(faction);
  std::erase_if(officers, [&](Hero officer) { return officer == faction.Leader() || !officer->Position; });
  std::vector<Draft> drafts = draftArmies(staging, prize.need, std::move(officers));
  if (drafts.empty()) return;
  levy(givers, prize.need);
  const Route route = findPath2City(staging, prize.city);
  for (Draft& draft : drafts) {
    const Army army = draft.enlist();
    setNewAIArmyExperience(army);
    openCampaign(army, prize.city, route);
  }
  faction.edit().extra.attack_switch = 1;
}
