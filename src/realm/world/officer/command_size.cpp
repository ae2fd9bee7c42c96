#include "realm/world/officer/command_size.hpp"

#include "base/lists.hpp"
#include "realm/world/item/equipment.hpp"
#include "realm/world/officer/offices.hpp"
#include "store/story.hpp"

namespace {

double byIdentity(Hero hero) {
  constexpr double ofRulerWithoutRank = 15000;
  if (hero->IdentityID != HeroIdentity::ruler) return leastCommand;
  const double byRank = hero.story().reference.influence_style[hero.influence()->StyleID].ArmyCount;
  return byRank > 0 ? byRank : ofRulerWithoutRank;
}

double byMerit(Hero hero) { return std::min(20000.0, std::ceil(getMathSQRT(hero->Credit / 10) * 600)); }

double byTreasures(Hero hero) {
  return sumOf(getHeroItems(hero), [](Item item) { return item->ArmyCount; });
}

}  // namespace

void refreshArmyCount(Hero hero) {
  hero.edit().ArmyCount = byIdentity(hero) + getArmyCount2Conferment(hero) + byMerit(hero) + byTreasures(hero);
}

double getArmyCount2Conferment(Hero hero) { return sumOverOffices(hero, &OfficeRow::ArmyCount); }
