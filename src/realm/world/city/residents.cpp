#include "realm/world/city/residents.hpp"

#include "base/lists.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/skills.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/story.hpp"

namespace {

std::span<const Hero> everyoneIn(City city) {
  return city->ID ? city.story().cityHeroes.view(city->ID) : std::span<const Hero>();
}

template <class Test> std::vector<Hero> residentsWho(City city, Test passes) {
  return filtered(everyoneIn(city), [&](Hero hero) { return passes(hero) && isBorn(hero); });
}

bool isOfficialOf(Hero hero, City city) {
  return hero->InfluenceID == city->InfluenceID && hero->HealthyID == HeroLife::adult && hero->isShow > 0 &&
         isOneOf(hero->IdentityID,
                 {HeroIdentity::official, HeroIdentity::retainer, HeroIdentity::ruler, HeroIdentity::consort}) &&
         isBorn(hero);
}

std::vector<Hero> knownResidents(City city, Id identity) {
  return residentsWho(city, [&](Hero hero) {
    return hero->IdentityID == identity && hero->HealthyID == HeroLife::adult && hero->isShow > 0;
  });
}

template <class Measure> Hero bestResident(City city, Measure measure) {
  Hero best;
  double highest = 0;
  for (Hero hero : isCity2Influence(city) ? getCityHero2Offical(city) : getCityHero(city)) {
    const double value = measure(hero);
    if (value <= highest) continue;
    best = hero;
    highest = value;
  }
  return best;
}

}  // namespace

std::vector<Hero> getCityHero(City city, const std::vector<Id>& identities, const std::vector<Id>& healths,
                              Id faction) {
  return residentsWho(city, [&](Hero hero) {
    return (identities.empty() || contains(identities, hero->IdentityID)) &&
           (healths.empty() || contains(healths, hero->HealthyID)) && (!faction || hero->InfluenceID == faction);
  });
}

std::vector<Hero> getCityHero2Offical(City city) {
  if (!isCity2Influence(city)) return {};
  return filtered(everyoneIn(city), [&](Hero hero) { return isOfficialOf(hero, city); });
}

Officials countOfficials(City city) {
  Officials count;
  if (!isCity2Influence(city)) return count;
  for (Hero hero : everyoneIn(city)) {
    if (!isOfficialOf(hero, city)) continue;
    ++count.all;
    if (hero->isAction == 0) ++count.idle;
  }
  return count;
}

std::vector<Hero> getServants(City city) { return filtered(getCityHero2Offical(city), isServant); }

std::vector<Hero> getCityHero2OfficalBySkill(City city, Id skill) {
  if (!skill || !isCity2Influence(city)) return {};
  return filtered(getCityHero(city, {HeroIdentity::official, HeroIdentity::retainer, HeroIdentity::ruler},
                              {HeroLife::adult}, city->InfluenceID),
                  [&](Hero hero) { return isHaveSkill(hero, skill) > 0; });
}

std::vector<Hero> getCityHero2Simple(City city) { return knownResidents(city, HeroIdentity::commoner); }

std::vector<Hero> getCityHero2Prisoner(City city) { return knownResidents(city, HeroIdentity::prisoner); }

std::vector<Hero> getCityHero2King(City city) { return getCityHero(city, {HeroIdentity::pastKing}, {HeroLife::adult}); }

double getCityHeroAge2Avg(City city) { return roundHalfUp(meanOf(getCityHero2Offical(city), getHeroAge)); }

double getCityHeroCount2Culture(City city) {
  std::vector<Id> cultures;
  for (Hero hero : getCityHero2Offical(city)) addOnce(cultures, hero->CultureID);
  return static_cast<double>(cultures.size());
}

Hero getMaxControlHero(City city) {
  return bestResident(city, [](Hero hero) { return hero.Control(); });
}

Hero getMaxPowerHero(City city) {
  return bestResident(city, [](Hero hero) { return hero.Power(); });
}

Hero getMaxTotalHero(City city) {
  return bestResident(city, [](Hero hero) { return getHeroTotal(hero); });
}

double getNativeFactor(City city) {
  constexpr double nativeBonus = 1.1;
  const Hero governor = city.Leader();
  if (!governor) return 1;
  if (governor->Place == city->ID) return nativeBonus;
  const City home = getCity2Place(governor);
  return home && home->AreaID == city->AreaID ? nativeBonus : 1;
}

Hero LearningDoctor(City academy) { return academy.holderOfPost(academy->extra.learning_doctor); }

Hero LearningMaster(City academy) { return academy.holderOfPost(academy->extra.learning_master); }

Hero LearningSupervise(City academy) { return academy.holderOfPost(academy->extra.learning_supervise); }

Hero LearningOfficer(City academy) { return academy.holderOfPost(academy->extra.learning_officer); }

Hero EngineeringManager(City city) { return city.holderOfPost(city->extra.engineering_manager); }
