/*
 * Turns records and goods into the choices that a form's field offers. Each choiceOf() overload
 * knows one kind of record and gives its ID, name, standard note and emblem; listed() runs over a
 * list and lets the caller's note take the place of the standard one. Goods go their own way,
 * since they come with a count and not as a list of records.
 */
#include "toolkit/orders/choices.hpp"

#include <fmt/format.h>

#include "base/number_text.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/goods/speciality.hpp"
#include "toolkit/tables/item_columns.hpp"
#include "toolkit/tables/officer_columns.hpp"

namespace {

// The note stays empty here; the form then shows his attributes.
Choice choiceOf(Hero hero) { return {hero->ID, hero.FullName(), "", heroCell(hero)}; }

Choice choiceOf(City city) {
  return {city->ID, city.Name(), fmt::format("人口 {} · 驻军 {}", doNumber(city->People), doNumber(city->ArmyCount)),
          city.influence() ? factionCell(city.influence()) : TableCell{.sign = "city"}};
}

Choice choiceOf(Army army) {
  return {army->ID, army->Name, "兵力 " + doNumber(getArmyCount(army)),
          army.Leader() ? heroCell(army.Leader()) : TableCell{.sign = "army"}};
}

Choice choiceOf(Influence faction) {
  // Reads the leader's name without a check, so a faction in the list needs a leader.
  return {faction->ID, faction->InfluenceName, "君主 " + faction.Leader().FullName(), factionCell(faction)};
}

Choice choiceOf(Item item) { return {item->ID, item->Name, getGainsText(item, 3), {.picture = item->IconPath}}; }

template <class T> Choices listed(const std::vector<T>& records, const std::function<std::string(T)>& note) {
  Choices choices;
  for (T record : records) {
    choices.push_back(choiceOf(record));
    // Replaces the standard note, even with an empty one if the caller returns that.
    if (note) choices.back().note = note(record);
  }
  return choices;
}

}  // namespace

std::string attributesText(Hero hero) {
  return fmt::format("统帅 {} · 武艺 {} · 智谋 {} · 学识 {}", hero.Control(), hero.Power(), hero.Intelligence(),
                     hero.Knowledge());
}

Choices choicesOf(const std::vector<Hero>& heroes, const std::function<std::string(Hero)>& note) {
  // The public overloads name the record type, so a caller can pass a lambda; listed() could not
  // deduce T from one.
  return listed(heroes, note);
}

Choices choicesOf(const std::vector<City>& cities, const std::function<std::string(City)>& note) {
  return listed(cities, note);
}

Choices choicesOf(const std::vector<Army>& armies, const std::function<std::string(Army)>& note) {
  return listed(armies, note);
}

Choices choicesOf(const std::vector<Influence>& factions, const std::function<std::string(Influence)>& note) {
  return listed(factions, note);
}

Choices choicesOf(const std::vector<Item>& items, const std::function<std::string(Item)>& note) {
  return listed(items, note);
}

Choices choicesOf(const StoryInfo& story, const Stock& goods, const std::function<std::string(Id)>& note) {
  Choices choices;
  // Keeps the order of the stock, and an entry with a count of zero is listed too.
  for (const auto& [good, count] : goods)
    choices.push_back({.id = good,
                       .text = good.text(),
                       .note = note ? note(good) : "",
                       .emblem = {.picture = getSpeciality(story, good)->IconPath},
                       .stock = count});
  return choices;
}
