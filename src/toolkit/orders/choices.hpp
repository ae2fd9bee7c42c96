#pragma once
// What a field of a form offers.
#include "store/records.hpp"
#include "toolkit/tables/column.hpp"

struct Choice {
  Id id;
  std::string text;
  std::string note;  // rich: what it is good for, what it costs
  TableCell emblem;  // its picture, flag or sign
  std::string dead;  // why it cannot be chosen
  double stock = 0;  // of a good: the most that can be taken
};
using Choices = std::vector<Choice>;

// "统帅 80 · 武艺 72 · …": what a form shows of an officer who has no note.
std::string attributesText(Hero hero);

// Records with their faces, flags or pictures, in the order given. Without a note: their main figures.
Choices choicesOf(const std::vector<Hero>& heroes, const std::function<std::string(Hero)>& note = {});
Choices choicesOf(const std::vector<City>& cities, const std::function<std::string(City)>& note = {});
Choices choicesOf(const std::vector<Army>& armies, const std::function<std::string(Army)>& note = {});
Choices choicesOf(const std::vector<Influence>& factions, const std::function<std::string(Influence)>& note = {});
Choices choicesOf(const std::vector<Item>& items, const std::function<std::string(Item)>& note = {});
Choices choicesOf(const StoryInfo& story, const Stock& goods, const std::function<std::string(Id)>& note = {});
