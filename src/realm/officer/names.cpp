/*
 * Joins at most three names and adds the full count beyond that: five officers give three names
 * and "等5人".
 */
#include "realm/officer/names.hpp"

#include <algorithm>

#include "base/text.hpp"

std::string namesText(const std::vector<Hero>& heroes) {
  constexpr std::size_t mostNamed = 3;
  std::vector<std::string> names;
  for (std::size_t i = 0; i < std::min(mostNamed, heroes.size()); ++i) names.push_back(heroes[i].FullName());
  return join(names, "、") + (heroes.size() > mostNamed ? "等" + std::to_string(heroes.size()) + "人" : "");
}
