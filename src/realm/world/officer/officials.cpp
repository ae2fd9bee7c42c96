#include "realm/world/officer/officials.hpp"

#include <fmt/format.h>

#include "base/lists.hpp"
#include "base/text.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/health.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/kin.hpp"
#include "realm/world/officer/posts.hpp"
#include "realm/world/officer/whereabouts.hpp"

namespace {

constexpr const char *isUsed = "本旬已有差遣", *isInArmy = "在军中", *isNearDeath = "垂危", *governs = "太守须守城";

bool isAtHand(Hero hero) { return hero && !hero->isAction && !isDying(hero) && !isJoinArmy(hero); }

}  // namespace

std::vector<Hero> getPlacedOfficials(City city) {
  return filtered(getCityHero2Offical(city), [](Hero hero) { return !isJoinArmy(hero); });
}

std::vector<Hero> getPlacedOfficials(Influence faction) {
  std::vector<Hero> heroes;
  for (City place : getInfluenceCity(faction))
    for (Hero hero : getPlacedOfficials(place)) heroes.push_back(hero);
  return heroes;
}

std::vector<Hero> getSubjects(City city) {
  return filtered(getCityHero2Offical(city), std::not_fn(isLeader2Influence));
}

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

std::string whyNotIdle(Hero hero) {
  return isJoinArmy(hero)      ? isInArmy
         : isDying(hero)       ? isNearDeath
         : hero->isAction      ? isUsed
         : isLeader2City(hero) ? governs
                               : "";
}

std::string whyNobodyIsIdle(City city) {
  if (!getIdleOfficials(city).empty()) return "";
  const std::vector<Hero> subjects = getSubjects(city);
  if (subjects.empty()) return "此地没有可差遣的官员，请先从别处调来。";
  std::vector<std::string> tasks;
  for (const char* task : {isUsed, isInArmy, isNearDeath})
    if (const auto busy = std::ranges::count(subjects, task, whyNotIdle))
      tasks.push_back(fmt::format("{}人{}", busy, task));
  if (std::ranges::count(subjects, governs, whyNotIdle)) tasks.push_back(governs);
  return "此地没有闲着的官员：" + join(tasks, "，") + "。";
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

bool isMissedWhenAway(Hero hero) {
  const Influence faction = hero.influence();
  return isLeader2Influence(hero) || faction.Counsellor() == hero || isWife(faction.Leader(), hero->ID) ||
         EngineeringManager(hero.story().cities[hero->Position]) == hero;
}

std::vector<Hero> sparedFirst(std::vector<Hero> heroes) {
  std::ranges::stable_sort(heroes, {}, isMissedWhenAway);
  return heroes;
}

std::vector<Hero> leastAbleFirst(const std::vector<Hero>& heroes) {
  return fittestFirst(heroes, [](Hero hero) { return -getHeroTotal(hero); });
}
