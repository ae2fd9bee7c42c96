#include "realm/affairs/computer/expeditions.hpp"

#include "base/lists.hpp"
#include "realm/affairs/computer/army_templates.hpp"
#include "realm/affairs/computer/draft.hpp"
#include "realm/affairs/computer/muster.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/neighbours.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/history.hpp"
#include "realm/world/ways/routes.hpp"
#include "store/story.hpp"

namespace {

constexpr int mostBesiegers = 5, mostSieges = 4;
constexpr int mostInvadingArmies = 5;
constexpr double leastInvadingArmy = 36000;

Draft draftUnderNewOfficers(City city) {
  Draft draft(makeArmyToFight(city));
  for (ArmyPost post : armyPosts) draft.appointTemporary(post, makeOfficerFor(city, post));
  return draft;
}

void launch(Army army, City target, const Route& route) {
  const std::string lord = army.influence() ? army.influence()->InfluenceName : "无";
  const int now = army.story().round();
  setHistory2Offical(army.Leader(), now, lord, "任" + army->Name + "主帅");
  setHistory2Offical(army.Lieutenant(), now, lord, "任" + army->Name + "副将");
  setHistory2Offical(army.Counsellor(), now, lord, "任" + army->Name + "参谋");
  army.edit().extra.be_beated = army.edit().extra.follow_enemy = 2;
  marchAgainst(army, target, route);
}

void attackWithAll(City city, double men, City target, const Route& route, int mostArmies, double (*leastSize)(Army)) {
  if (!city || !target || route.empty()) return;
  const double evenShare = std::trunc(men / std::max(mostArmies, 1));
  for (int i = 0; i < mostArmies && men > 0; ++i) {
    Draft draft = draftUnderNewOfficers(city);
    const double size = std::min(men, std::max(leastSize(draft.army()), evenShare));
    if (!autoSetUpArmy(city, draft.army(), size, Campaign::siege, true)) return;
    men -= size;
    const Army army = draft.enlist();
    army.edit().Experience =
        army.Leader().Control() * 12 + army.Lieutenant().Power() * 10 + army.Counsellor().Intelligence() * 8;
    army.edit().extra.power_army = 1;
    launch(army, target, route);
  }
}

}  // namespace

void sendAllArmy2AttackCity(City city, double men, City target, const Route& route, int mostArmies) {
  attackWithAll(city, men, target, route, mostArmies,
                [](Army army) { return std::ceil(2 + 2 * getMaxArmyCount(army) * army.story().random.unit()); });
}

void sendAllArmy2AttackCity2(City city, double men, City target, const Route& route) {
  attackWithAll(city, men, target, route, mostInvadingArmies, [](Army) { return leastInvadingArmy; });
}

void setBesiegeToCity(City city, const std::vector<City>& hostileNeighbours) {
  if (hostileNeighbours.empty() || !city.isMatchCityLook(Look::mainCity)) return;
  double men = std::trunc(getArmyCount2Defense(city) * 3 * city.story().random.range(0.6, 1.1));
  int armies = 0;
  for (City neighbour : hostileNeighbours) {
    // They appear where the way home begins, and go no farther.
    const Route wayHome = findPath2City(city, neighbour);
    if (wayHome.empty()) continue;
    Draft draft = draftUnderNewOfficers(neighbour);
    const double capacity = getMaxArmyCount(draft.army());
    if (men < capacity) return;
    const double size = std::min(men, 3 * capacity);
    if (!autoSetUpArmy(neighbour, draft.army(), size, Campaign::siege, true)) continue;
    men -= size;
    const Army army = draft.enlist();
    setNewAIArmyExperience(army);
    launch(army, city, {wayHome[std::min<std::size_t>(1, wayHome.size() - 1)]});
    if (++armies == mostBesiegers) return;
  }
}

void setInfluenceBesiege(Influence player, const std::vector<Id>& hostileFactions) {
  if (!isInfluence2Player(player)) return;
  struct Front {
    City city;
    std::vector<City> enemies;
  };
  std::vector<Front> fronts;
  for (City city : getInfluenceCity(player, Look::mainCity)) {
    auto enemies = filtered(getNearCity(city), [&](City near) { return contains(hostileFactions, near->InfluenceID); });
    if (!enemies.empty()) fronts.push_back({city, std::move(enemies)});
  }
  std::ranges::stable_sort(fronts, std::greater(), [](const Front& front) { return front.enemies.size(); });
  fronts.resize(std::min(fronts.size(), player.story().random.index(mostSieges + 1)));
  for (const Front& front : fronts) setBesiegeToCity(front.city, front.enemies);
}
