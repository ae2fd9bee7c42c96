#include "realm/world/officer/tags.hpp"

#include "base/lists.hpp"
#include "store/story.hpp"

bool isHaveHeroTag(Hero hero, std::string_view tag) { return !tag.empty() && contains(hero->extra.hero_tag, Id(tag)); }

void addHeroTag(Hero hero, std::string_view tag) {
  if (!tag.empty()) addOnce(hero.edit().extra.hero_tag, Id(tag));
}

void clearHeroTag(Hero hero) { hero.edit().extra.hero_tag.clear(); }

bool isGetPosition(Hero hero) { return contains(hero.story().config->opening.position_mark.hero, hero->ID); }

void setGetPosition(Hero hero, bool isMarked) {
  if (hero->ID) setContained(hero.story().config->opening.position_mark.hero, hero->ID, isMarked);
}
