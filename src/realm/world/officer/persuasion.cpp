#include "realm/world/officer/persuasion.hpp"

#include "realm/world/city/codes.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/character.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/skills.hpp"
#include "store/story.hpp"

namespace {

constexpr double never = 100000, worstLuck = 40, bestLuck = 60;

// The plain difference of affinities, not the way round the circle.
double gap(Hero one, Hero other) { return std::abs(one->Friendly - other->Friendly); }

// What the ties between the men count for: more in the long talks of a city's officials than in an envoy's one visit.
struct Ties {
  double (*toHisLord)(Hero, Hero), (*toTheEnvoy)(Hero, Hero);
  double ofTheLoyal, ofFullLoyalty;
};
constexpr Ties onAVisit{[](Hero target, Hero lord) { return 150 - gap(target, lord); },
                        [](Hero target, Hero envoy) { return 100 - gap(target, envoy); }, 300, 100};
constexpr Ties inTheCity{getFriendlyDValue2, getFriendlyDValue2, 500, 500};

bool isWithFamousScholar(Hero hero) { return hero.story().cities[hero->Position]->EventID == cityEvent::famousScholar; }

double identityPoints(Hero target) {
  switch (target->IdentityID) {
    case HeroIdentity::commoner: return -100;
    case HeroIdentity::official: return 150;
    case HeroIdentity::prisoner: return -200;
    default: return 0;
  }
}

// What holds the target where he is.
double reluctance(Hero target, const Ties& ties) {
  const Hero lord = target.influence().Leader();
  const double bond = lord ? ties.toHisLord(target, lord) : 0;
  const double loyalty = getMathSQRT(target->Honor / 6) + (target->Honor == 100 ? ties.ofFullLoyalty : 0);
  const double character = byTrait(target->extra.quality, {ties.ofTheLoyal, -30, 50, 80, 0});
  const double wit = isWithFamousScholar(target) ? std::trunc(target.Intelligence() / 2) : target.Intelligence();
  return loyalty + bond + character + identityPoints(target) + 10 * target->Income + 3 * getHeroAge(target) + wit +
         target.Knowledge();
}

// What the envoy himself brings to the talk.
double eloquence(Hero envoy, Hero target, const Ties& ties) {
  const double wit = envoy.Intelligence() * (isWithFamousScholar(envoy) ? 2 : 1);
  const double skills = 50 * isHaveSkill(envoy, heroSkill::winHearts) + 30 * isHaveSkill(envoy, heroSkill::eloquence);
  const double presence = (envoy->IdentityID == HeroIdentity::ruler ? 50 : 0) + (isFemale(envoy) ? 50 : 0);
  const double strangeness = envoy->CultureID != target->CultureID ? 30 : 0;
  return wit + skills + ties.toTheEnvoy(target, envoy) + presence + getMathSQRT(envoy->Credit) - strangeness;
}

// What draws the target to the envoy's faction.
double appeal(Influence faction, Hero target) {
  const Hero ruler = faction.Leader();
  const Hero counsellor = faction.Counsellor();
  const double sympathy = 100 - (ruler ? gap(target, ruler) : 0);
  const double charisma = isHaveSkill(ruler, heroSkill::benevolence) > 0 ? 100 : 0;
  const double counsel =
      counsellor ? std::ceil(counsellor.Intelligence() / 2) + std::ceil(counsellor.Knowledge() / 4) : 0;
  return sympathy + charisma + counsel + std::trunc(getMathSQRT(faction->Famous * 10));
}

// How strongly a faction holds or draws a captive.
double pull(Influence faction, Hero hero) {
  const int rank = faction->StyleID.number();
  const double dignity = rank >= 1 && rank <= 10 ? 550 - 50 * rank : 0;
  return 1000 - gap(hero, faction.Leader()) + faction->Famous + dignity;
}

double resistance(Hero envoy, Hero target, const Ties& ties) {
  if (isEnermyInfluence(target, envoy->InfluenceID)) return never;
  return reluctance(target, ties) - eloquence(envoy, target, ties) - appeal(envoy.influence(), target);
}

double answer(Hero envoy, Hero target, const Ties& ties) {
  if (!target) return 0;
  if (isEnermyInfluence(target, envoy->InfluenceID)) return never;
  return resistance(envoy, target, ties) - envoy.story().random.range(worstLuck, bestLuck);
}

}  // namespace

double getResistance(Hero envoy, Hero target) { return resistance(envoy, target, onAVisit); }

double getPersuasionChance(Hero envoy, Hero target) {
  return std::clamp((bestLuck - getResistance(envoy, target)) / (bestLuck - worstLuck), 0., 1.);
}

double getAdvisePrisonerSuccessful(Hero envoy, Hero target) { return answer(envoy, target, onAVisit); }

double getAdvisePrisonerSuccessful2City(Hero official, Hero target) { return answer(official, target, inTheCity); }

double getSurrenderOrFree(Hero hero, Influence captor) {
  if (isLeader2Influence(hero) || isTempHero(hero)) return 1;
  const Influence own = hero.influence();
  if (!own || !captor) return 0;
  const double steadfastness = byTrait(hero->extra.quality, {5, 2, 3, 4, 1});
  return steadfastness * (200 + hero->Honor) + pull(own, hero) - pull(captor, hero);
}
