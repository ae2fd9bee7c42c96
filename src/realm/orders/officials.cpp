#include "realm/orders/officials.hpp"

#include "base/lists.hpp"
#include "realm/city/residents.hpp"
#include "realm/officer/identity.hpp"
#include "realm/officer/posts.hpp"
#include "realm/officer/whereabouts.hpp"

namespace {

bool isAtHand(Hero hero) { return hero && !hero->isAction && !isJoinArmy(hero); }

}  // namespace

std::vector<Hero> getUnusedOfficials(City city) {
  return filtered(getCityHero2Offical(city), [](Hero hero) { return isAtHand(hero) && !isLeader2Influence(hero); });
}

std::vector<Hero> getIdleOfficials(City city) {
  return filtered(getUnusedOfficials(city), [](Hero hero) { return !isLeader2City(hero); });
}

std::vector<Hero> getGovernorAndIdle(City city) {
  std::vector<Hero> heroes = getIdleOfficials(city);
  if (const Hero governor = city.Leader(); isAtHand(governor)) heroes.insert(heroes.begin(), governor);
  return heroes;
}

void markUsed(Hero hero) { hero.edit().isAction = 1; }

void markUsed(const std::vector<Hero>& heroes) {
  for (Hero hero : heroes) markUsed(hero);
}

std::vector<Hero> fittestFirst(const std::vector<Hero>& heroes, const std::function<double(Hero)>& fitness) {
  std::vector<std::pair<double, Hero>> rated;
  for (Hero hero : heroes) rated.emplace_back(fitness(hero), hero);
  std::ranges::stable_sort(rated, std::greater(), &std::pair<double, Hero>::first);
  std::vector<Hero> sorted;
  for (const auto& one : rated) sorted.push_back(one.second);
  return sorted;
}

std::vector<Hero> fittestFirst(const std::vector<Hero>& heroes, Attribute attribute) {
  return fittestFirst(heroes, [attribute](Hero hero) { return getAttribute(hero, attribute); });
}

std::vector<Hero> leastAbleFirst(const std::vector<Hero>& heroes) {
  return fittestFirst(heroes, [](Hero hero) { return -getHeroTotal(hero); });
}
