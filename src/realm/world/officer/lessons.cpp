#include "realm/world/officer/lessons.hpp"

#include "realm/world/officer/skills.hpp"
#include "store/story.hpp"

namespace {

double getShareThatStays(Hero hero, Attribute attribute) {
  return std::max(0., 1 - getAttribute(hero, attribute) / allThatIsTaught);
}

}  // namespace

double getWhatStays(Hero hero, Attribute attribute, double lesson) {
  return lesson * getShareThatStays(hero, attribute);
}

void learn(Hero hero, Attribute attribute, double lesson) {
  const double gain = getWhatStays(hero, attribute, lesson);
  addAttribute(hero, attribute, std::floor(gain + hero.story().random.unit()));
}

void practise(Hero hero, Id skill) {
  if (hero.story().random.chance(getShareThatStays(hero, Attribute::knowledge))) addSkill(hero, skill);
}
