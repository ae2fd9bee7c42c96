#include "realm/officer/tags.hpp"

#include "base/lists.hpp"
#include "base/text.hpp"
#include "store/story.hpp"

namespace {

std::vector<Id>& markedOfficers(Hero hero) { return hero.story().config->opening.position_mark.hero; }

}  // namespace

bool isHaveHeroTag(Hero hero, std::string_view tag) { return !tag.empty() && contains(hero->extra.hero_tag, Id(tag)); }

void addHeroTag(Hero hero, std::string_view tag) {
  if (!tag.empty()) addOnce(hero.edit().extra.hero_tag, Id(tag));
}

void clearHeroTag(Hero hero) { hero.edit().extra.hero_tag.clear(); }

bool isGetPosition(Hero hero) { return contains(markedOfficers(hero), hero->ID); }

void setGetPosition(Hero hero, bool marked) {
  if (!hero->ID) return;
  if (marked) addOnce(markedOfficers(hero), hero->ID);
  else removeFirst(markedOfficers(hero), hero->ID);
}
