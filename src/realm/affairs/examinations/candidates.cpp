#include "realm/affairs/examinations/candidates.hpp"

#include "base/lists.hpp"
#include "realm/affairs/life/allegiance.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/kin.hpp"
#include "realm/world/officer/skills.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/story.hpp"

namespace {

constexpr double hopelessTotal = 240, leastAttribute = 25, mostAttribute = 95;

// A student whom nobody knows is heard of no more; a ruler's son takes service, and all others live as commoners.
void giveUp(Hero candidate) {
  const bool isKnown =
      originOf(candidate) != Origin::tributeStudent || hasKin(candidate) || !candidate->extra.item.empty();
  if (!isKnown) return candidate.story().heroes.remove(candidate);
  candidate.edit().isShow = 1;
  const Hero father = candidate.Father();
  if (father && father == candidate.influence().Leader()) setInfluence(candidate, HeroIdentity::official);
  else setSimpleHero(candidate);
}

// Each attribute gains up to `best`, or as much as `spread` less.
void study(Hero candidate, double best, double spread) {
  for (Attribute attribute : allAttributes) {
    const double now = getAttribute(candidate, attribute);
    const double next = now + best - roundHalfUp(candidate.story().random.range(0, spread));
    addAttribute(candidate, attribute, std::clamp(next, leastAttribute, mostAttribute) - now);
  }
}

// Levels beyond the sixth would count for nothing and fill the save.
bool learnByChance(Hero candidate, std::span<const Id> skills) {
  Random& random = candidate.story().random;
  if (!random.chance(0.2)) return false;
  if (const Id skill = random.pick(skills); isHaveSkill(candidate, skill) < highestLevel) addSkill(candidate, skill);
  return true;
}

const std::vector<Id>& allSkills() {
  static const std::vector<Id> all = [] {
    std::vector<Id> joined;
    for (std::span<const Id> group :
         std::array<std::span<const Id>, 3>{HERO_SKILL_BATTLE, HERO_SKILL_INTELLIGENCE, HERO_SKILL_MANAGE})
      joined.insert(joined.end(), group.begin(), group.end());
    return joined;
  }();
  return all;
}

void train(Hero candidate) {
  constexpr int formations = 15;
  switch (const Origin degree = originOf(candidate)) {
    case Origin::palaceGraduate:
    case Origin::provincialGraduate:
    case Origin::tributeStudent:
      study(candidate, 4, 6);
      learnByChance(candidate, allSkills());
      break;
    case Origin::classics:
    case Origin::law:
      study(candidate, 2, 3);
      learnByChance(candidate, degree == Origin::classics ? HERO_SKILL_MANAGE : HERO_SKILL_INTELLIGENCE);
      break;
    case Origin::strategy:
    case Origin::martial:
      study(candidate, 2, 3);
      if (learnByChance(candidate, HERO_SKILL_BATTLE))
        addFormation(candidate, Id(fmt::format("F{}", candidate.story().random.whole(1, formations))));
      break;
    default: break;
  }
}

}  // namespace

void refreshHeroProperty2InfluenceExamination(Hero hero) {
  if (!isHero2Examination(hero)) return;
  const bool isHopeless = originOf(hero) == Origin::tributeStudent && getHeroTotal(hero) < hopelessTotal;
  const Influence lord = hero.influence();
  if (!lord || (isHopeless && hero.story().date().isLastRoundOfYear())) return giveUp(hero);
  if (getCity2Position(hero).influence() != lord) {
    if (const City refuge = getSeatOrAnyCity(lord)) hero.Position(refuge->ID);
  } else if (isHero2Player(hero)) {
    train(hero);
  }
}

std::vector<Hero> getExaminees(Influence faction, Origin degree) {
  return filtered(getInfluenceHero2Examination(faction), [&](Hero candidate) {
    return originOf(candidate) == degree && getCity2Position(candidate).influence() == faction;
  });
}
