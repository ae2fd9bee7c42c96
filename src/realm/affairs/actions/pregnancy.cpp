#include "realm/affairs/actions/pregnancy.hpp"

#include "realm/affairs/life/birth.hpp"
#include "realm/world/common/questions.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/opinion.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/cities.hpp"
#include "store/kinds.hpp"

void Pregnancy::fields(Fields& f) {
  using Self = Pregnancy;
  F(hero, "hero"), F(wife, "hero");
}

namespace {

City chooseCradle(Hero father) {
  if (const City home = getCity2Position(father)) return home;
  if (const City seat = getSeatOrAnyCity(father.influence())) return seat;
  return getRandomMainCity(father.story());
}

}  // namespace

void refreshWife2Pregnant(Action action) {
  StoryInfo& story = action.story();
  const auto pregnancy = decode<Pregnancy>(action->Content);
  const Hero father = story.heroes[pregnancy.hero];
  const Hero mother = story.heroes[pregnancy.wife];
  if (!father || !isLive(mother) || std::min(getHeroAge(father), getHeroAge(mother)) < marriageAge) return;
  const City cradle = chooseCradle(father);
  if (!cradle) return;

  const Hero child = bearChild(father, mother);
  child.Position(cradle->ID);
  setHeroGoodOpinion(mother, -getHeroGoodOpinion(mother));
  addInformation(story, news::Naming{child->ID});
}
