#include "realm/world/officer/clan.hpp"

#include "base/lists.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/identity.hpp"
#include "store/families.hpp"
#include "store/story.hpp"

Id isLeader2Family(Hero hero) {
  if (!hero->ID) return {};
  for (const FamilyRow& family : hero.story().families)
    if (family.HeroID == hero->ID) return family.ID;
  return {};
}

Hero getLeader2Family(Hero hero) { return hero.story().heroes[hero.story().families[hero->extra.family].HeroID]; }

std::string getName2Family(Hero hero) { return hero.story().families[hero->extra.family].Family; }

std::vector<Hero> getHero2Family(Hero head, std::optional<Id> faction) {
  return filtered(head.story().familyHeroes.of(isLeader2Family(head)),
                  [&](Hero member) { return isBorn(member) && (!faction || member->InfluenceID == *faction); });
}

void joinFamily(Hero hero, Id headID, bool force) {
  const Hero head = hero.story().heroes[headID];
  const bool hasFamily = hero.story().families.has(hero->extra.family);
  if ((hasFamily && !force) || head == hero || !isLive(head)) return;
  Id family = isLeader2Family(head);
  if (!family) family = addHeroFamily(hero.story(), {.Family = head.FullName(), .HeroID = headID});
  hero.family(family);
}

void clearHeroFamily(Hero head) {
  const Id family = isLeader2Family(head);
  if (!family) return;
  for (Hero member : head.story().familyHeroes.of(family)) member.family({});
  head.family({});
  clearHeroFamily(head.story(), family);
}

void refreshHeroFamily(Hero hero) {
  if (hero.story().families.has(hero->extra.family) && !isLive(getLeader2Family(hero))) hero.family({});
}
