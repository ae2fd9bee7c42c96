#include "realm/world/officer/roster.hpp"

#include "realm/world/faction/codes.hpp"
#include "realm/world/officer/clan.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/kin.hpp"
#include "realm/world/officer/sworn_brothers.hpp"
#include "store/story.hpp"

HeroRow newHeroRow(StoryInfo& story) {
  HeroRow row;
  row.story = &story;
  return row;
}

Hero addHero(HeroRow row, bool temporary) {
  if (!row.story) return {};
  StoryInfo& story = *row.story;
  if (!row.ID || story.heroes.has(row.ID)) row.ID = story.freshId(story.heroes, temporary ? "TP" : "N");
  if (row.Sex.empty()) row.Sex = "男";
  if (!row.CultureID) row.CultureID = cultureCode::heartland;
  return story.heroes.add(std::move(row));
}

void deleteHero(Hero hero) {
  if (!hero || isLive(hero) || hero->isShow > 0 || hasKin(hero)) return;
  clearHeroFamily(hero);
  for (Hero brother : getSwornBrother(hero)) removeSwornBrother(brother, hero->ID);
  hero.story().heroes.remove(hero);
}
