#include "realm/world/item/search.hpp"

#include "base/lists.hpp"
#include "realm/world/common/game_rules.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/story.hpp"

double getItemProbability(Item item, double luck) {
  const double attributes = item->Control * 10 + item->Power * 8 + item->Intelligence * 8 + item->Knowledge * 5;
  const double gifts = item->Honor + item->Round * 0.5 + getMathSQRT(item->ArmyCount) + 10.0 * item->extra.skill.size();
  return std::ceil(attributes + gifts + 50 * (1 + luck));
}

double getSuccess2Item(Hero hero, double luck) {
  const double ease = byLevel(hero.story().config->rules.item_level, {2.4, 1.8, 1, 0.8, 0.6}, 1);
  const Influence faction = hero.influence();
  const Hero counsellor = faction.Counsellor();
  const double zeal = faction ? getMathSQRT(500 - getFriendlyDValue(hero, faction.Leader())) : 0;
  const double advice = counsellor ? counsellor.Intelligence() / 8 * ease : 0;
  const double learning = hero.Knowledge() * ease * (hero->extra.ambition == heroAmbition::hermit ? 2 : 1);
  const double skills = 10 * (isHaveSkill(hero, heroSkill::exploration) + isHaveSkill(hero, heroSkill::divination));
  const double toil = 67 * (luck * 0.1 + 1 - hero.Power() * 0.005);
  return toil - zeal - learning - skills - advice - getMathSQRT(hero->MouLue);
}

std::vector<Item> getHiddenTreasures(City city) {
  return city.story().items.where([city](Item item) { return item->DiscoverType == 1 && item->CityID == city->ID; });
}

std::vector<Hero> getLikelyFinders(Influence faction, Item item) {
  constexpr double withinReach = 10;
  constexpr std::size_t most = 5;
  if (!faction) return {};
  const double difficulty = getItemProbability(item, middlingLuck);
  const auto score = [](Hero hero) { return getSuccess2Item(hero); };
  std::vector<Hero> finders =
      filtered(getInfluenceHero(faction), [&](Hero hero) { return score(hero) + difficulty < withinReach; });
  std::ranges::stable_sort(finders, {}, score);
  finders.resize(std::min(finders.size(), most));
  return finders;
}
