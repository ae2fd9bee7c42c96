#include "realm/game/editing/relatives.hpp"

#include "base/calendar.hpp"
#include "base/lists.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/kin.hpp"
#include "realm/world/officer/sworn_brothers.hpp"
#include "store/officers.hpp"

namespace {

constexpr int fatherOlderBy = 20, motherOlderBy = 18, brothersApart = 12;
constexpr std::size_t mostSworn = 4;

// The age of the dead stands still, so it says nothing of who was born first.
int yearsOlder(Hero one, Hero other) {
  if (isLive(one) && isLive(other)) return getHeroAge(one) - getHeroAge(other);
  return static_cast<int>((other->BirthRound - one->BirthRound) / roundsPerYear);
}

bool isChildOf(Hero child, Hero parent) { return child.Father() == parent || child.Mother() == parent; }

bool maySwearWith(Hero live, Hero copy, Hero man) {
  return isMale(man) && isAdult(man) && man->FamilyName != copy->FamilyName &&
         std::abs(yearsOlder(man, copy)) < brothersApart && man != copy.Father() && !isChildOf(man, live) &&
         getSwornBrother(man).size() < mostSworn;
}

bool mayWed(Hero live, Hero copy, Hero woman) {
  const bool isFree = isFemale(woman) && isAdult(woman) && getHeroAge(woman) >= marriageAge && !getHusband(woman);
  return isFree && !isCloseKin(copy, woman) && !isChildOf(woman, live) && !isChildOf(woman.Father(), live) &&
         !isChildOf(woman.Mother(), live);
}

bool qualifies(Hero live, Hero copy, Relative kind, Hero other) {
  switch (kind) {
    case Relative::father:
      return isMale(other) && other->FamilyName == copy->FamilyName && yearsOlder(other, copy) > fatherOlderBy;
    case Relative::mother: return isFemale(other) && yearsOlder(other, copy) > motherOlderBy && !isCouple(copy, other);
    case Relative::swornBrother: return maySwearWith(live, copy, other);
    case Relative::wife: return mayWed(live, copy, other);
  }
  return false;
}

void swearAnew(Hero hero, const std::vector<Id>& brothers) {
  for (Hero former : getSwornBrother(hero)) removeSwornBrother(former, hero->ID);
  hero.edit().extra.sworn_brother = brothers;
  for (Hero brother : getSwornBrother(hero)) addSwornBrother(brother, hero->ID);
}

}  // namespace

std::vector<Hero> getRelatives(Hero hero, Relative kind) {
  const std::vector<Hero> named = kind == Relative::wife           ? getCouple(hero)
                                  : kind == Relative::swornBrother ? getSwornBrother(hero)
                                  : kind == Relative::father       ? std::vector{hero.Father()}
                                                                   : std::vector{hero.Mother()};
  return filtered(named, [hero](Hero other) { return other && other->ID != hero->ID; });
}

std::string whyNoRelatives(Hero copy, Relative kind) {
  if (kind == Relative::swornBrother && !(isMale(copy) && copy->CultureID == cultureCode::heartland))
    return "只有汉族男性才能触发结义。";
  if (kind != Relative::wife) return "";
  if (!isMale(copy)) return "只有男性才能触发妻妾。";
  return getHeroAge(copy) < marriageAge ? fmt::format("未满{}岁，不能婚配。", marriageAge) : "";
}

std::vector<Hero> getRelativeCandidates(Hero live, Hero copy, Relative kind) {
  const std::vector<Hero> present = getRelatives(copy, kind);
  return filtered(getAllHero(live.story()), [&](Hero other) {
    return other != live && (contains(present, other) || qualifies(live, copy, kind, other));
  });
}

std::string chooseRelatives(Hero copy, Relative kind, const std::vector<Hero>& chosen) {
  if (kind == Relative::swornBrother && chosen.size() > mostSworn) return "每次结义只能最多4人。";
  if (const std::string refusal = whyNoRelatives(copy, kind); !refusal.empty() && !chosen.empty()) return refusal;
  std::vector<Id> ids;
  for (Hero relative : chosen) ids.push_back(relative->ID);
  const Id one = ids.empty() ? Id() : ids.front();
  switch (kind) {
    case Relative::father: copy.father(one); break;
    case Relative::mother: copy.mother(one); break;
    case Relative::swornBrother: copy.edit().extra.sworn_brother = ids; break;
    case Relative::wife: copy.couple(ids); break;
  }
  return "";
}

void takeRelatives(Hero live, Hero copy, Relative kind) {
  switch (kind) {
    case Relative::father: return live.father(copy->extra.father);
    case Relative::mother: return live.mother(copy->extra.mother);
    case Relative::swornBrother: return swearAnew(live, copy->extra.sworn_brother);
    case Relative::wife: return live.couple(*copy->extra.couple);
  }
}
