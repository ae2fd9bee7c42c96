// Encounters that bring the faction an officer. A no changes nothing.
#include "realm/affairs/computer/generated_officers.hpp"
#include "realm/affairs/errands/occasion.hpp"
#include "realm/affairs/life/allegiance.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/reign.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/estates.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/roster.hpp"
#include "store/officers.hpp"
#include "store/story.hpp"

namespace {

void welcome(Occasion& on, Hero newcomer, City city) {
  setOrigin(newcomer, Origin::recommendation);
  setInfluence(newcomer, HeroIdentity::official, on.faction->ID, city->ID);
  on.note = fmt::format("（{}的{}已拜门下）", city.Name(), newcomer.FullName());
}

// A captive ruler stays captive, and the commanders made for one task are nobody to keep.
bool isToBeHad(Hero hero, City city) {
  if (hero->isShow <= 0 || !isAdult(hero) || isTempHero(hero)) return false;
  return isSimple(hero) || (isPrisoner(hero) && hero->Position == city->ID && hero.influence().Leader() != hero);
}

void recruit(Occasion& on) {
  if (!on.city || !on.faction) return;
  StoryInfo& story = on.hero.story();
  const Hero known =
      story.random.pick(filtered(getAllHero(story), [&](Hero hero) { return isToBeHad(hero, on.city); }));
  welcome(on, known ? known : addHero(makeHero2GiveFriendly(on.city, Calling::commander)), on.city);
}

Hero takeIn(Occasion& on, City city, Protege protege) {
  protege.career =
      fmt::format("由{}提拔，成为了{}政权的一员。", on.hero.FullName(), on.faction->InfluenceName) + protege.career;
  const Hero newcomer = addHero(makeProtege(city, on.faction, protege));
  newcomer.edit().isAction = 1;
  addExtraContent2NewHero(newcomer, city->ID);
  welcome(on, newcomer, city);
  return newcomer;
}

int drawYouthsBirth(StoryInfo& story) {
  return story.round() - 15 * roundsPerYear - story.random.whole(1, 2 * roundsPerYear);
}

void takePupil(Occasion& on) {
  const City city = on.someCity();
  if (!city || !on.faction) return;
  StoryInfo& story = city.story();
  Protege pupil{drawYouthsBirth(story)};
  if (story.random.chance(0.5)) pupil.sex = "女";
  for (Attribute attribute : allAttributes)
    pupil.attributes[indexOf(attribute)] = std::trunc(0.9 * getAttribute(on.hero, attribute));
  takeIn(on, city, pupil);
}

void takeSwordswoman(Occasion& on) {
  const City city = on.someCity();
  if (!city || !on.faction) return;
  Protege woman{drawYouthsBirth(city.story()), "女", {60, 80, 70, 50}};
  for (double& attribute : woman.attributes) attribute += city.story().random.whole(1, 10);
  takeIn(on, city, woman);
}

void takeGovernor(Occasion& on) {
  constexpr double bestShares[] = {0.6, 0.4, 0.7, 0.7};  // of the ruler's attributes
  const Hero ruler = on.faction.Leader();
  const auto vacant = filtered(getInfluenceCity(on.faction, Look::mainCity), [](City city) { return !city.Leader(); });
  if (!ruler || vacant.empty()) return;
  StoryInfo& story = ruler.story();
  const City city = vacant.front();
  Protege man{story.round() - story.random.whole(30 * roundsPerYear, 40 * roundsPerYear)};
  for (Attribute attribute : allAttributes) {
    const double share = story.random.range(0.2, bestShares[indexOf(attribute)]);
    man.attributes[indexOf(attribute)] = 20 + std::ceil(share * getAttribute(ruler, attribute));
  }
  man.career = fmt::format("于{}，自荐成为{}的太守。", getYear2ReignTitle(story, story.round()), city.Name());
  city.LeaderID(takeIn(on, city, man)->ID);
}

constexpr Consequences consequences[] = {
    {"E7"_id, recruit}, {"E8"_id, takePupil}, {"E28"_id, takeSwordswoman}, {"E29"_id, takeGovernor}};

}  // namespace

std::span<const Consequences> getNewcomerConsequences() { return consequences; }
