#include "realm/affairs/battle/dispatches.hpp"

#include "base/lists.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/portrait.hpp"
#include "store/story.hpp"

namespace {

bool areBandits(const Combatant& side) { return side.army && isTheifArmy(side.army); }

bool concernsPlayer(const Combatant& one, const Combatant& other) { return one.isPlayers() || other.isPlayers(); }

News lineOn(const Combatant& one, const Combatant& other, std::string content, MapPoint point, int topic,
            std::optional<double> fallen) {
  if ((!topic || topic == noteTopic::blows) && (areBandits(one) || areBandits(other))) topic = noteTopic::bandits;
  return {.content = std::move(content), .info_type = topic, .point = point, .html = true, .fallen = fallen};
}

BattleResult& resultOf(const Combatant& side) {
  std::vector<BattleResult>& results = side.story().news.objBattleResult;
  const auto id = side.isCity ? &BattleResult::city_id : &BattleResult::army_id;
  if (const auto found = std::ranges::find(results, side.id(), id); found != results.end()) return *found;
  BattleResult& result = results.emplace_back();
  result.*id = side.id();
  result.name = side.isCity ? getFullName(side.city) : side.name();
  if (const Hero governor = side.city.Leader()) result.officers[0] = {governor.FullName(), getHeroIcon(governor)};
  for (const PostHolder& holder : getPostHolders(side.army))
    result.officers[holder.rank] = {holder.hero.FullName(), getHeroIcon(holder.hero)};
  return result;
}

}  // namespace

void addBattleNews(const Combatant& one, const Combatant& other, std::string content, MapPoint point, int topic,
                   std::optional<double> fallen) {
  addNotice(one.story(), concernsPlayer(one, other), lineOn(one, other, std::move(content), point, topic, fallen));
}

void announceBattleNews(const Combatant& one, const Combatant& other, std::string content, MapPoint point, int topic,
                        std::optional<double> fallen) {
  announceNotice(one.story(), concernsPlayer(one, other), lineOn(one, other, std::move(content), point, topic, fallen));
}

void addOfficerNews(Hero hero, std::string content, MapPoint point) {
  addNotice(hero.story(), isHero2Player(hero), {.content = std::move(content), .point = point});
}

void addConquest(Army army, City taken) {
  if (!isArmy2Player(army)) return;
  BattleResult& result = resultOf(army);
  result.annihilation_city += 1;
  addOnce(result.taken, getFullName(taken));
}

void addBattleResult(const Combatant& side, double BattleResult::*figure, double value) {
  if (side && side.isPlayers()) resultOf(side).*figure += value;
}
