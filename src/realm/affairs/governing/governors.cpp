#include "realm/affairs/governing/governors.hpp"

#include <cmath>

#include "base/extremes.hpp"
#include "base/lists.hpp"
#include "realm/affairs/computer/generated_officers.hpp"
#include "realm/affairs/life/allegiance.hpp"
#include "realm/affairs/technology/city_technology.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/character.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/new_officer.hpp"
#include "realm/world/officer/posts.hpp"
#include "realm/world/officer/roster.hpp"
#include "realm/world/officer/skills.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/story.hpp"
#include "store/turn_state.hpp"

namespace {

struct Regime {
  double tax = 0;
  Id policy;
};

// Empty without a ruler, or for one without ambition.
Regime getRegime(Influence faction) {
  using namespace cityPolicy;
  return byTrait<Regime>(faction.Leader()->extra.ambition,
                         {{30, recruiting}, {28, defence}, {25, everything}, {20, welfare}, {15, production}});
}

void impose(City city, Regime regime) {
  city.edit().Tax = regime.tax;
  city.edit().DevelopmentID = regime.policy ? regime.policy : cityPolicy::production;
}

bool canGovern(Hero hero, City city) {
  return !isImportantPeople2City(hero) && !isJoinArmy(hero) && isMatchCityLeader(hero, city);
}

Hero chooseAmong(const std::vector<Hero>& officials, City city) {
  return greatestOf(filtered(officials, [&](Hero hero) { return canGovern(hero, city); }), &Hero::Control);
}

// Neither the ruler nor his household moves for a governorship, and no able man is wasted on a town or a village.
bool mayBeCalled(Hero hero, City city) {
  constexpr double able = 200;
  if (!isServant(hero) || !hero.story().cities[hero->Position]) return false;
  return (city.isMatchCityLook(Look::mainCity) || getHeroTotal(hero) < able) && canGovern(hero, city);
}

// From the city that has the most men to spare.
Hero callIn(City city) {
  StoryInfo& story = city.story();
  Map<std::vector<Hero>> spare;
  for (Hero hero : getFreeOfficers(city.influence()))
    if (mayBeCalled(hero, city)) spare[hero->Position].push_back(hero);
  if (spare.empty()) return {};
  const auto fullest = std::ranges::max_element(spare, {}, [](const auto& group) { return group.second.size(); });
  const Hero called = story.random.pickCentred(fullest->second);
  called.Position(city->ID);
  return called;
}

Hero makeGovernor(City city) {
  StoryInfo& story = city.story();
  HeroRow row = makeHero2GiveFriendly(city, Calling::commander);
  row.CultureID = city->CultureID;
  initHeroNewLifespan(Hero(&row), story.round() - story.random.whole(20 * roundsPerYear, 30 * roundsPerYear));
  writeBiography(Hero(&row));
  return addHero(std::move(row));
}

bool isGreatScholar(Hero hero) {
  const auto knows = [&](Id skill) { return isHaveSkill(hero, skill) > 0; };
  return hero->Credit > 10000 && hero.Intelligence() > 100 && hero.Knowledge() > 100 && knows(heroSkill::divination) &&
         knows(heroSkill::farming) && knows(heroSkill::exploration);
}

}  // namespace

void setCityLeader2AI(City city) {
  if (!city.isMatchCityLook(Look::mainCity) || !isCity2Computer(city) || city.Leader()) return;
  city.LeaderID(addHero(makeHero2GiveFriendly(city, Calling::commander))->ID);
}

void refreshCityLeader(City city) {
  if (!isAnyLook(city, {Look::mainCity, Look::minorPlace}) || !isCity2Computer(city)) return;
  const Hero incumbent = city.Leader();
  if (incumbent && city->Tax > 0) return;
  const Influence faction = city.influence();
  const Regime regime = getRegime(faction);
  if (incumbent) {
    if (regime.policy) impose(city, regime);
    return;
  }
  const std::vector<Hero> officials = getCityHero2Offical(city);
  Hero governor = officials.empty() ? callIn(city) : chooseAmong(officials, city);
  if (!governor) governor = makeGovernor(city);
  appointGovernor(city, governor);
  impose(city, regime);
}

void updateLeaderCredit(City city) {
  if (!city.isMatchCityLook(Look::mainCity)) return;
  const double tenths = byCityLevel(city, {1, 2, 3, 4, 5, 6, 7, 0}, 0);
  if (const Hero governor = city.Leader()) governor.edit().Credit += std::ceil(city->People * tenths / 300000);
}

void setEmployHeroAI(City city) {
  StoryInfo& story = city.story();
  if (!story.switches.AutoEmploy || !city.isMatchCityLook(Look::mainCity) || !isCity2Computer(city)) return;
  const Hero governor = city.Leader();
  const Hero stranger = governor ? story.random.pickCentred(getCityHero2Simple(city)) : Hero();
  if (!stranger) return;
  double liking = story.random.range(0, 0.8);
  for (Id HeroExtra::*trait : {&HeroExtra::ambition, &HeroExtra::quality, &HeroExtra::personality})
    if (governor->extra.*trait == stranger->extra.*trait) liking += 0.3;
  if (liking > 1) setInfluence(stranger, HeroIdentity::official, city->InfluenceID, city->ID);
}

bool getNongGengZhiTao(City city) {
  constexpr std::array farmingAndPottery{cityTechnology::farming, cityTechnology::pottery};
  constexpr int picture = 26;
  if (!city.isMatchCityLook(Look::mainCity) || !isCity2Player(city)) return false;
  const std::vector<Id> unknown = filtered(farmingAndPottery, [&](Id art) { return !isHaveTechnology(city, art); });
  if (unknown.empty()) return false;
  const std::vector<Hero> teachers = filtered(getCityHero2Offical(city), isGreatScholar);
  if (teachers.empty()) return false;
  for (Id art : unknown) addTechnology(city, art);
  addEvent(city.story(), "农耕制陶",
           "经过" + teachers.front().FullName() + "教导，" + city.Name() + "的人们学会了农耕和制陶。", picture);
  return true;
}
