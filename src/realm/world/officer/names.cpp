#include "realm/world/officer/names.hpp"

#include "base/list_text.hpp"

std::string namesText(const std::vector<Hero>& heroes) {
  std::vector<std::string> names;
  for (Hero hero : heroes) names.push_back(hero.FullName());
  return shortList(std::move(names), "人", 3);
}
