#include "realm/world/officer/sworn_brothers.hpp"

#include <span>

#include "base/lists.hpp"

std::vector<Hero> getSwornBrother(Hero hero) {
  std::vector<Hero> brothers;
  for (Id id : hero->extra.sworn_brother)
    if (const Hero brother = hero.story().heroes[id]; brother && brother != hero) brothers.push_back(brother);
  return brothers;
}

bool isSwornBrother(Hero hero, Id other) { return other != hero->ID && contains(hero->extra.sworn_brother, other); }

void addSwornBrother(Hero hero, Id other) {
  if (other && other != hero->ID) addOnce(hero.edit().extra.sworn_brother, other);
}

bool removeSwornBrother(Hero hero, Id other) { return removeFirst(hero.edit().extra.sworn_brother, other); }
