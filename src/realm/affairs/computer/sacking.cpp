#include "realm/affairs/computer/sacking.hpp"

#include <fmt/format.h>

#include "base/lists.hpp"
#include "realm/affairs/governing/owner.hpp"
#include "realm/affairs/life/death.hpp"
#include "realm/affairs/soldiering/dismissal.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/level.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/city/transfer.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/ways/nearest.hpp"
#include "store/factions.hpp"
#include "store/story.hpp"

namespace {

constexpr std::size_t citiesToSpareOne = 11;
constexpr int massacrePicture = 7, lootingPicture = 168, enslavementPicture = 169;

struct Range {
  double low, high;
};

// What is left of a city: shares of its people and its culture, and the most of each value of government.
struct Ruin {
  Range people, culture;
  double government;
};
constexpr Ruin afterMassacre{{0.3, 0.7}, {0.8, 0.8}, 60};
constexpr Ruin afterEnslavement{{0.1, 0.25}, {0.05, 0.2}, 10};
constexpr Ruin afterLooting{{0.7, 0.85}, {0.05, 0.2}, 100};

// He takes the ruins back, but nobody sacks them month after month.
bool isInRuins(City city) {
  return std::ranges::all_of(governanceValues,
                             [&](CityValue value) { return (*city).*value <= afterLooting.government; });
}

void evacuate(City city, City refuge) {
  for (Army army : getCityArmy(city)) {
    if (army->ArmyType == armyType::battle) army.Position(refuge->ID);
    else setArmyDismiss(army);
  }
  for (Hero hero : getCityHero(city))
    if (isLive(hero) && hero->IdentityID != HeroIdentity::commoner) hero.Position(refuge->ID);
}

void carryOffWealth(City city, City refuge) {
  receiveGoods(refuge, getCitySpeciality(city));
  clearCitySpeciality(city);
  transfer(city.edit().extra.money, refuge.edit().extra.money, city->extra.money);
  city.edit().TechnologyID.clear();
}

void abandon(City city, const Ruin& ruin) {
  Random& random = city.story().random;
  const auto left = [&](double value, Range share) { return std::ceil(value * random.range(share.low, share.high)); };
  CityRow& row = city.edit();
  city.People(left(row.People, ruin.people) + row.ArmyCount + row.NormalSoldier);
  city.ArmyCount(0);
  row.NormalSoldier = 0;
  for (CityValue value : cultureValues) row.*value = left(row.*value, ruin.culture);
  for (CityValue value : governanceValues) row.*value = std::min<double>(row.*value, ruin.government);
  setInfluence(city, {});
}

// His own kind applaud; the victims' kind will not forget it.
void judgeMassacre(Influence butcher, Id victims) {
  for (Influence other : getAllInfluence2Show(butcher.story())) {
    if (other->CultureID == butcher->CultureID) setInfluenceFriendly(butcher, other->ID, 10);
    else if (other->CultureID == victims)
      setInfluenceFriendly(butcher, other->ID, -getInfluenceFriendly2League(butcher, other->ID));
  }
}

void massacre(Influence lord, City city, City refuge) {
  for (Hero prisoner : getCityHero2Prisoner(city)) bePutToDeath(prisoner, lord->ID);
  evacuate(city, refuge);
  city.edit().LevelID = cityLevel::first;
  judgeMassacre(lord, city->CultureID);
  abandon(city, afterMassacre);
  tellOfRaid(city, "冷血屠城",
             fmt::format("【{0}】已被{1}屠城，官员被迁往{2}，囚犯全被处决，城市文明和治理受到严重破坏，人口流失。"
                         "{0}所属的文化圈势力纷纷谴责，友好度降为0，同种族势力纷纷叫好。",
                         city.Name(), lord->InfluenceName, refuge.Name()),
             massacrePicture);
}

void enslave(Influence lord, City city, City refuge) {
  evacuate(city, refuge);
  carryOffWealth(city, refuge);
  const double room = std::max(0.0, refuge->Area - refuge->People * 5);
  refuge.People(refuge->People + std::min(room, std::ceil(city->People * 0.66)));
  abandon(city, afterEnslavement);
  tellOfRaid(
      city, "掳掠人畜",
      fmt::format("【{}】已被{}掳掠，所有官员和囚犯均被迁往{}！", city.Name(), lord->InfluenceName, refuge.Name()),
      enslavementPicture);
}

void loot(Influence lord, City city, City refuge) {
  evacuate(city, refuge);
  carryOffWealth(city, refuge);
  abandon(city, afterLooting);
  tellOfRaid(city, "洗劫财富",
             fmt::format("{}已被{}洗劫，所有官员和囚犯均被迁往{}！", city.Name(), lord->InfluenceName, refuge.Name()),
             lootingPicture);
}

}  // namespace

bool refreshInfluenceRevoke(Influence faction) {
  StoryInfo& story = faction.story();
  const auto isKnown = [&](Id culture) { return story.reference.culture.has(culture); };
  if (isInfluence2Player(faction) || isOfHeartland(faction) || !isKnown(faction->CultureID)) return false;
  const std::vector<City> cities = getInfluenceCity(faction, Look::mainCity);
  if (cities.size() < citiesToSpareOne) return false;
  const City city = story.random.pick(filtered(cities, [&](City one) {
    return one->CultureID != faction->CultureID && isKnown(one->CultureID) && !isInRuins(one);
  }));
  if (!city) return false;

  const double wrath = story.random.unit();
  const City refuge = getNearestCity(story, city.point(), {Look::mainCity, faction->ID, city->ID});
  if (wrath <= 0.3 || !refuge) return false;
  (wrath > 0.9 ? massacre : wrath > 0.7 ? enslave : loot)(faction, city, refuge);
  return true;
}
