#include "realm/world/faction/faction.hpp"

#include "base/lists.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/kin.hpp"
#include "realm/world/officer/whereabouts.hpp"
#include "store/items.hpp"
#include "store/story.hpp"

namespace {

// The indexes file all that has no lord under "", which is no faction's.
template <class Index> auto membersOf(Influence faction, const Index& index) {
  return faction->ID ? index.view(faction->ID) : decltype(index.view({})){};
}

// The born people of one identity who are in a place of the faction's.
std::vector<Hero> getGuests(Influence faction, Id identity) {
  if (!faction->ID) return {};
  return faction.story().heroes.where([&](Hero hero) {
    return hero->IdentityID == identity && isBorn(hero) && getWhereabouts(hero)->InfluenceID == faction->ID;
  });
}

bool isInTheWorld(Hero hero) { return hero->isShow > 0 && isLive(hero); }

bool isToBeSeen(Hero officer) {
  return officer->isShow > 0 && officer->HealthyID == HeroLife::adult && isBorn(officer);
}

}  // namespace

bool isInfluence2Player(Influence faction) { return faction->ID && faction->ID == faction.story().config->InfluenceID; }

void setMoney(Influence faction, double amount) { faction.edit().Money = std::ceil(faction->Money + amount); }
void setFood(Influence faction, double amount) { faction.edit().Food = std::ceil(faction->Food + amount); }

Hero getKing(Influence faction) {
  if (const Hero ruler = faction.Leader(); ruler && faction->StyleID == factionRank::emperor) return ruler;
  const auto deposed = getGuests(faction, HeroIdentity::pastKing);
  return deposed.empty() ? Hero() : deposed.front();
}

City getCapital(Influence faction) {
  const City city = faction.story().cities[faction.Leader()->Position];
  return city && city->InfluenceID == faction->ID ? city : City();
}

std::vector<City> getInfluenceCity(Influence faction) {
  const auto cities = membersOf(faction, faction.story().influenceCities);
  return {cities.begin(), cities.end()};
}

std::vector<City> getInfluenceCity(Influence faction, Look group) {
  return filtered(membersOf(faction, faction.story().influenceCities),
                  [&](City city) { return city.isMatchCityLook(group); });
}

std::vector<Army> getInfluenceArmy(Influence faction) {
  const auto armies = membersOf(faction, faction.story().influenceArmies);
  return {armies.begin(), armies.end()};
}

std::vector<Army> getInfluenceArmy(Influence faction, std::initializer_list<Id> types) {
  return filtered(membersOf(faction, faction.story().influenceArmies),
                  [&](Army army) { return isOneOf(army->ArmyType, types); });
}

std::vector<Hero> getInfluenceHero(Influence faction) {
  return filtered(membersOf(faction, faction.story().influenceHeroes), isToBeSeen);
}

bool hasInfluenceHero(Influence faction) {
  return std::ranges::any_of(membersOf(faction, faction.story().influenceHeroes), isToBeSeen);
}

std::vector<Hero> getFreeOfficers(Influence faction) {
  return filtered(membersOf(faction, faction.story().influenceHeroes),
                  [](Hero hero) { return isToBeSeen(hero) && !isPrisoner(hero); });
}

std::vector<Hero> getInfluenceHero2Examination(Influence faction) {
  return filtered(membersOf(faction, faction.story().influenceHeroes),
                  [](Hero hero) { return isHero2Examination(hero) && isBorn(hero); });
}

std::vector<Hero> getInfluencePrisoner(Influence faction) {
  return filtered(getGuests(faction, HeroIdentity::prisoner), isInTheWorld);
}

std::vector<Hero> getInfluenceSimpleHero(Influence faction) {
  return filtered(getGuests(faction, HeroIdentity::commoner),
                  [](Hero hero) { return isInTheWorld(hero) && isSimple(hero); });
}

std::vector<Hero> getLeaderFamily(Influence faction) {
  const Hero ruler = faction.Leader();
  if (!ruler) return {};
  std::vector<Hero> family = getCouple(ruler);
  if (const Hero father = ruler.Father()) {
    family.push_back(father);
    for (Hero sibling : getChildren(father))
      if (sibling != ruler) family.push_back(sibling);
  }
  if (const Hero mother = ruler.Mother()) family.push_back(mother);
  for (Hero child : getChildren(ruler)) family.push_back(child);
  return family;
}

std::vector<Item> getInfluenceItem(Influence faction) {
  return faction->ID ? getInfluenceItem(faction.story(), faction->ID) : std::vector<Item>();
}

City getSeatOrAnyCity(Influence faction) {
  if (!faction) return {};
  const City capital = getCapital(faction);
  return capital ? capital : getInfluenceTargetCity(faction);
}

City getInfluenceTargetCity(Influence faction, Id except) {
  std::vector<City> cities = getInfluenceCity(faction, Look::mainCity);
  if (cities.empty()) cities = getInfluenceCity(faction);
  std::erase_if(cities, [&](City city) { return city->ID == except || !isEnterableCity(city); });
  return faction.story().random.pickCentred(cities);
}
