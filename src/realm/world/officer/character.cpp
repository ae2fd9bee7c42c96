#include "realm/world/officer/character.hpp"

#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/age.hpp"
#include "store/story.hpp"

namespace {

const LikeRow& likingOf(Hero hero) { return hero.story().reference.hero_like[hero->extra.like]; }

}  // namespace

std::string getPersonality(Hero hero) { return hero.story().reference.hero_personality[hero->extra.personality].Name; }
std::string getAmbition(Hero hero) { return hero.story().reference.hero_ambition[hero->extra.ambition].Name; }
std::string getGift(Hero hero) { return hero.story().reference.hero_gift[hero->extra.gift].Name; }
std::string getQuality(Hero hero) { return hero.story().reference.hero_quality[hero->extra.quality].Name; }

std::string getLike(Hero hero) { return likingOf(hero).Like; }
std::vector<Id> getSpeciality2Like(Hero hero) { return likingOf(hero).Content.speciality; }

double getHeroCorruptedValue(Hero hero) {
  return hero.influence() ? getHeroCorruptedValue(hero, hero.influence().Leader()) : 0;
}

double getHeroCorruptedValue(Hero hero, Hero ruler) {
  const double greed = byTrait(hero->extra.ambition, {5, 3, 1, 0.5, 0.1}) *
                       byTrait(hero->extra.personality, {0.5, 1.0, 1.5, 2.0}) *
                       byTrait(hero->extra.quality, {0.2, 4, 3, 1, 5});
  const double estrangement = getMathSQRT(getFriendlyDValue(hero, ruler));
  const double scruples = getMathSQRT(hero->Honor) * 0.4;
  return roundHalfUp(std::max(0.0, greed + estrangement - scruples) * 10) / 10;
}

double getPower2InfluenceCounsellor(Hero hero) {
  const double distance = getFriendlyDValue(hero, hero.influence().Leader());
  const double trust = getMathSQRT(500 - distance + hero->extra.good_opinion);
  const double traits = byTrait(hero->extra.ambition, {0, 40, 30, 20, 10}) +
                        byTrait(hero->extra.quality, {50, 10, 20, 30, 0}) +
                        byTrait(hero->extra.personality, {10, 30, 40, 50});
  const double youth = 2.0 * (45 - getHeroAge(hero));
  return std::abs(
      std::ceil(2 * hero.Intelligence() + trust + std::cbrt(hero->IntelligenceExperience) + traits + youth));
}
