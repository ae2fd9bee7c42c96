/*
 * Turns heroes and stocks of goods into what a form's field offers, one choice for each entry and
 * in the order the entries come.
 */
#include "screens/orders/order_form.hpp"

#include <fmt/format.h>

#include "realm/goods/speciality.hpp"
#include "screens/tables/officer_columns.hpp"

Choices choicesOf(const std::vector<Hero>& heroes, const std::function<std::string(Hero)>& note) {
  const auto attributes = [](Hero hero) {
    return fmt::format("统帅 {} · 武艺 {} · 智谋 {} · 学识 {}", hero.Control(), hero.Power(), hero.Intelligence(),
                       hero.Knowledge());
  };
  Choices choices;
  for (Hero hero : heroes)
    choices.push_back({hero->ID, hero.FullName(), note ? note(hero) : attributes(hero), heroCell(hero)});
  return choices;
}

Choices choicesOf(const StoryInfo& story, const Stock& goods) {
  Choices choices;
  // Nothing is filtered out: a good with a count of 0 still becomes a choice, with 0 as the most
  // that can be taken.
  for (const auto& [good, count] : goods)
    choices.push_back(
        {.id = good, .text = good.text(), .emblem = {.picture = getSpeciality(story, good)->IconPath}, .stock = count});
  return choices;
}
