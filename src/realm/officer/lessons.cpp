/*
 * Turns lessons into attribute points and skill levels, with chance deciding what stays.
 */
#include "realm/officer/lessons.hpp"

#include "realm/officer/skills.hpp"
#include "store/story.hpp"

void learn(Hero hero, Attribute attribute, double lesson) {
  constexpr double allThatIsTaught = 100;
  const double gain = lesson * std::max(0., 1 - getAttribute(hero, attribute) / allThatIsTaught);
  // Rounds by lot: a lesson of 5 at 75 gains 1.25, so 1 or, one time in four, 2.
  addAttribute(hero, attribute, std::floor(gain + hero.story().random.unit()));
}

void practise(Hero hero, Id skill) {
  constexpr double lessonsThatStay = 0.1;
  if (hero.story().random.chance(lessonsThatStay)) addSkill(hero, skill);
}
