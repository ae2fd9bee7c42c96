#include "realm/world/officer/kin.hpp"

#include "base/lists.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/identity.hpp"
#include "store/story.hpp"

namespace {

// Those whom the scenario holds back for a later year are among them.
std::vector<Hero> offspringOf(Hero parent) {
  return filtered(parent.story().parentHeroes.view(parent->ID), [&](Hero child) { return child != parent; });
}

Hero eldestForefather(Hero hero) {
  std::vector<Hero> line{hero};
  while (line.back().Father() && addOnce(line, line.back().Father())) {
  }
  return line.back();
}

bool mayMarry(Hero hero) { return hero && getHeroAge(hero) >= marriageAge && !hero->extra.eunuch; }

}  // namespace

std::vector<Hero> getChildren(Hero hero) { return filtered(offspringOf(hero), isBorn); }

std::vector<Hero> getBrother(Hero hero) {
  return filtered(getChildren(hero.Father()), [](Hero child) { return !isChild(child); });
}

std::vector<std::vector<Hero>> getFamilyTree(Hero hero) {
  if (!hero) return {};
  const Hero root = eldestForefather(hero);
  std::vector<std::vector<Hero>> generations;
  for (std::vector<Hero> next{root}; !next.empty();) {
    std::ranges::stable_sort(next, {}, [](Hero one) { return one->BirthRound; });
    generations.push_back(std::exchange(next, {}));
    // Everybody has one father, so a loop in faulty data can only close at the root.
    for (Hero father : generations.back())
      for (Hero child : getChildren(father))
        if (child.Father() == father && child != root) addOnce(next, child);
  }
  return generations;
}

std::vector<Hero> getCouple(Hero husband) {
  std::vector<Hero> wives;
  for (Id id : husband->extra.couple) {
    const Hero wife = husband.story().heroes[id];
    if (wife && (isBorn(wife) || !isChild(wife))) wives.push_back(wife);
  }
  return wives;
}

bool isCouple(Hero husband, Hero wife) { return wife && isWife(husband, wife->ID); }

bool isWife(Hero husband, Id wife) { return contains(husband->extra.couple, wife); }

Hero getHusband(Hero wife) {
  if (!isFemale(wife)) return {};
  for (Hero husband : wife.story().wifeHusbands.view(wife->ID))
    if (isMale(husband) && isBorn(husband)) return husband;
  return {};
}

bool isMiss(Hero hero) {
  return isFemale(hero) && isLive(hero) && mayMarry(hero) && !getHusband(hero) && getChildren(hero).empty();
}

bool hasRoomForWife(Hero man) {
  constexpr int mostOfRuler = 12, mostOfOthers = 4;
  return mayMarry(man) &&
         std::ranges::count_if(getCouple(man), isLive) < (isLeader2Influence(man) ? mostOfRuler : mostOfOthers);
}

bool isOfAgeToWoo(Hero man) {
  constexpr int oldestGroom = 70;
  return getHeroAge(man) >= marriageAge && getHeroAge(man) <= oldestGroom;
}

bool isOfAgeToBear(Hero woman) {
  constexpr int oldestMother = 49;
  return isFemale(woman) && isAdult(woman) && getHeroAge(woman) >= marriageAge && getHeroAge(woman) <= oldestMother;
}

bool addCouple(Hero husband, Hero wife) {
  if (!mayMarry(husband) || !mayMarry(wife) || husband->Sex == wife->Sex || isCouple(husband, wife)) return false;
  std::vector<Id> wives = husband->extra.couple;
  wives.push_back(wife->ID);
  husband.couple(std::move(wives));
  return true;
}

bool hasKin(Hero hero) {
  if (hero.Father() || !offspringOf(hero).empty()) return true;
  return isFemale(hero) ? static_cast<bool>(getHusband(hero)) : !hero->extra.couple.empty();
}

bool isCloseKin(Hero one, Hero other) {
  if (!one->FamilyName.empty() && one->FamilyName == other->FamilyName) return true;
  const std::array line{one, one.Father(), one.Mother()}, others{other, other.Father(), other.Mother()};
  return std::ranges::any_of(line, [&](Hero kin) { return kin && contains(others, kin); });
}
