/*
 * Makes, copies and removes officer rows.
 */
#include "realm/officer/roster.hpp"

#include "realm/officer/clan.hpp"
#include "realm/officer/identity.hpp"
#include "realm/officer/kin.hpp"
#include "store/officers.hpp"
#include "store/story.hpp"

HeroRow newHeroRow(StoryInfo& story) {
  HeroRow row;
  row.story = &story;
  return row;
}

HeroRow getCloneHero(Hero hero) {
  HeroRow clone = *hero;
  // The copy must not pass for the original, so it starts without an ID.
  clone.ID = {};
  return clone;
}

void deleteHero(Hero hero) {
  // Only the dead who are hidden and without kin may go; family ties are cleared before the row
  // is.
  if (!hero || isLive(hero) || hero->isShow > 0 || hasKin(hero)) return;
  clearHeroFamily(hero);
  hero.story().heroes.remove(hero);
}
