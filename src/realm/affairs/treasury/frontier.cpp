#include "realm/affairs/treasury/frontier.hpp"

#include <span>

#include "base/lists.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/building_style.hpp"
#include "realm/world/city/codes.hpp"
#include "realm/world/city/harvest.hpp"
#include "realm/world/city/level.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/common/achievements.hpp"
#include "realm/world/common/game_rules.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/faction/codes.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/names.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/goods/speciality.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/offices.hpp"
#include "realm/world/officer/skills.hpp"
#include "realm/world/offices/offices.hpp"
#include "store/story.hpp"

namespace {

// The dial of the border markets: twenty of them bring a quarter of a million a season.
constexpr double borderMarketRate = 0.002;

bool keepsFrontier(Influence faction) { return isInfluence2Player(faction) && isOfHeartland(faction); }
bool isInFrontierProvince(City city) {
  constexpr Id bingzhou = "A7"_id, liangzhou = "A8"_id, youzhou = "A13"_id;
  return isOneOf(getCityAreaID(city), {bingzhou, liangzhou, youzhou});
}

std::vector<City> getFrontierCities(Influence faction) {
  return filtered(getInfluenceCity(faction, Look::mainCity), isInFrontierProvince);
}

std::vector<City> getNomadCities(const StoryInfo& story) {
  return story.cities.where(
      [](City city) { return city->CultureID == cultureCode::nomad && city.isMatchCityLook(Look::mainCity); });
}

double countFrontierBuildings(Influence faction, Id style) {
  return std::ranges::count_if(getInfluenceCity(faction), [&](City place) {
    const BuildingStyle* own = getCityBuildingStyle2Type(place);
    return own && own->code == style && isInFrontierProvince(isAttachedCity(place));
  });
}

double countPeople(const std::vector<City>& cities) {
  return sumOf(cities, [](City city) { return city->People; });
}

// The root of some values, summed over the cities.
double rootOfSum(const std::vector<City>& cities, std::initializer_list<CityValue> values) {
  return getMathSQRT(
      sumOf(cities, [&](City city) { return sumOf(values, [&](CityValue value) { return (*city).*value; }); }));
}
double getCommerce(const std::vector<City>& cities) { return rootOfSum(cities, {&CityRow::ShangYe, &CityRow::ZhiAn}); }
double getCrafts(const std::vector<City>& cities) {
  return rootOfSum(cities, {&CityRow::GongYi, &CityRow::GongYe, &CityRow::YiShu, &CityRow::KaiHua});
}

double getOfficialsValue(const std::vector<Hero>& officials, Id skill) {
  return getMathSQRT(sumOf(officials, getHeroTotal)) +
         10 * sumOf(officials, [&](Hero hero) { return isHaveSkill(hero, skill); });
}

// An office that is named twice counts twice.
double getOfficialsValue(Influence faction, std::span<const Id> offices, Id skill) {
  std::vector<Hero> holders;
  for (Id office : offices)
    if (const Hero holder = getHero2InfluenceConferment(faction, office)) holders.push_back(holder);
  return getOfficialsValue(holders, skill);
}

// The offices that serve the frontier, by their duty.
constexpr std::array officesOfTheWays{"O131"_id, "O212"_id, "O213"_id, "O223"_id, "O240"_id, "O289"_id};
constexpr std::array officesOfBorderTrade{"O276"_id, "O308"_id, "O263"_id, "O18"_id,
                                          "O277"_id, "O367"_id, "O309"_id, "O238"_id};
constexpr std::array officesOfSettlers{"O130"_id, "O211"_id, "O213"_id, "O227"_id, "O273"_id,
                                       "O228"_id, "O275"_id, "O133"_id, "O195"_id};
constexpr std::array officesOfUpkeep{"O131"_id, "O212"_id, "O223"_id, "O240"_id, "O289"_id,
                                     "O221"_id, "O271"_id, "O285"_id, "O240"_id, "O241"_id};

struct ExpressWays {
  double count = 0, days = 0;
  std::vector<City> ownEnds;  // a city once for each way that ends in it
};

ExpressWays surveyExpressWays(Influence faction) {
  const StoryInfo& story = faction.story();
  ExpressWays ways;
  for (Id id : story.config->rules.express_way) {
    const ExpressWayRow& way = story.reference.city_station2[id];
    ways.count += 1;
    ways.days += way.Days;
    for (Id end : {way.Start, way.End})
      if (const City city = story.cities[end]; city->InfluenceID == faction->ID) ways.ownEnds.push_back(city);
  }
  return ways;
}

void book(Influence faction, const char* title, double money) {
  if (keepsFrontier(faction)) settleMoney(faction, moneyAccount::influenceBuilding, money, {.name = title});
}

// The people of one side of the frontier, with the share that each of its cities has of them.
class Side {
 public:
  explicit Side(std::vector<City> cities) : cities(std::move(cities)), people(countPeople(this->cities)) {}
  const std::vector<City> cities;
  const double people;

  // Returns how many left: never more than a tenth of a city.
  double sendOff(double wanted, Map<double>& shares) const {
    double gone = 0;
    for (City city : cities) {
      const double share = shares[city->ID] = city->People / people;
      const double leaving = std::min(std::floor(city->People * 0.1), roundHalfUp(wanted * share));
      city.People(city->People - leaving);
      gone += leaving;
    }
    return gone;
  }

  void takeIn(double arriving, Map<double>& shares) const {
    for (City city : cities) city.People(city->People + roundHalfUp(arriving * shares[city->ID]));
  }
};

// What a year of upkeep takes.
struct Rate {
  double wall, perWay, perDay;
};
constexpr Rate wagesOfUpkeep{2000000, 50000, 3000};

std::span<const std::pair<Id, Rate>> getMaterialsOfUpkeep() {
  static const std::pair<Id, Rate> materials[] = {{Id("砖块"), {1000000, 30000, 1000}},
                                                  {Id("石灰"), {100000, 3000, 500}},
                                                  {Id("粘土"), {100000, 3000, 500}},
                                                  {Id("石材"), {50000, 1000, 300}}};
  return materials;
}

double getThrift(Influence faction) {
  return 1 - 0.0001 * getOfficialsValue(faction, officesOfUpkeep, heroSkill::craftsmanship);
}

// What the border markets take from the people on either side.
struct BorderTax {
  double onSettlers = 0, onNomads = 0;
};

BorderTax assessBorderMarkets(Influence faction) {
  const StoryInfo& story = faction.story();
  if (!keepsFrontier(faction) || !isGreatWall(story)) return {};
  const std::vector<City> cities = getFrontierCities(faction);
  const double markets = countFrontierBuildings(faction, buildingStyle::seafaring);
  const double settlers = countPeople(filtered(getInfluenceCity(faction), isInFrontierProvince));
  const double nomads = countPeople(getNomadCities(story));
  const double officials = getOfficialsValue(faction, officesOfBorderTrade, heroSkill::trade);
  const double onSettlers = std::ceil(markets * std::pow(sumOf(cities, getBoom), 0.3) * std::pow(settlers, 0.2) *
                                      (officials + getCommerce(cities)) * borderMarketRate);
  const double onNomads =
      std::ceil(markets * std::pow(nomads, 0.2) * (officials + getCrafts(cities)) * borderMarketRate);
  return {onSettlers, onNomads};
}

// A year's upkeep: wages and what must be bought, and the materials that the faction has.
struct Upkeep {
  double fee = 0;
  Stock fromStores;
};

Upkeep reckonUpkeep(Influence faction) {
  if (!keepsFrontier(faction)) return {};
  const StoryInfo& story = faction.story();
  const ExpressWays ways = surveyExpressWays(faction);
  const double thrift = getThrift(faction);
  const auto yearly = [&](Rate rate) {
    return std::max(
        0.0, ((isGreatWall(story) ? rate.wall : 0) + rate.perWay * ways.count + rate.perDay * ways.days) * thrift);
  };

  Upkeep upkeep{std::ceil(yearly(wagesOfUpkeep) * 3), {}};
  for (const auto& [good, rate] : getMaterialsOfUpkeep()) {
    const double need = std::ceil(yearly(rate));
    const double held = std::min(need, getInfluenceResource2Name(faction, good));
    upkeep.fromStores.add(good, held);
    upkeep.fee += std::ceil(getSpeciality(story, good)->Buy * (need - held));
  }
  return upkeep;
}

// When all materials must be bought.
template <class Share> double getYearlyCost(Influence faction, Share shareOf) {
  if (!keepsFrontier(faction)) return 0;
  const double materials = sumOf(getMaterialsOfUpkeep(), [&](const auto& material) {
    return shareOf(material.second) * getSpeciality(faction.story(), material.first)->Buy;
  });
  return std::ceil((shareOf(wagesOfUpkeep) * 3 + materials) * getThrift(faction));
}

}  // namespace

double getExpressWayTax(Influence faction) {
  if (!keepsFrontier(faction)) return 0;
  std::vector<Hero> holders;
  for (Hero hero : getInfluenceHero(faction))
    for (Id office : officesOfTheWays)
      if (isHaveOffical(hero, office)) holders.push_back(hero);
  const double officials = getOfficialsValue(holders, heroSkill::trade);
  const ExpressWays ways = surveyExpressWays(faction);
  const double onTrade = std::ceil(ways.ownEnds.size() * (officials + getCommerce(ways.ownEnds)));
  const double onCrafts = std::ceil(ways.count * getMathSQRT(ways.days) * (officials + getCrafts(ways.ownEnds)));
  return onTrade + onCrafts;
}

void refreshExpressWayTax(Influence faction) { book(faction, "驰道税", getExpressWayTax(faction)); }

double getBorderCityTax(Influence faction) {
  const BorderTax tax = assessBorderMarkets(faction);
  return tax.onSettlers + tax.onNomads;
}

void refreshBorderCityTax(Influence faction) {
  StoryInfo& story = faction.story();
  const BorderTax tax = assessBorderMarkets(faction);
  const double total = tax.onSettlers + tax.onNomads;
  offerAchievement(story, "Wall_2", tax.onSettlers);
  offerAchievement(story, "Wall_3", tax.onNomads);
  for (const char* tier : {"Hiway_2", "Hiway_3", "Hiway_4", "Hiway_5"}) offerAchievement(story, tier, total);
  book(faction, "边市税", total);
}

void refreshAccommodatePeople(Influence faction) {
  if (!keepsFrontier(faction)) return;
  const Side steppe(getNomadCities(faction.story()));
  const Side frontier(getFrontierCities(faction));
  if (steppe.people <= 0 || frontier.people <= 0) return;

  const double foodPerHead = roundTo(sumOf(frontier.cities, getCityPerFoodWithoutTax) / frontier.people, 2);
  const double landPerHead = roundTo(sumOf(frontier.cities, [](City city) { return city->Area; }) / frontier.people, 2);
  const double care = countFrontierBuildings(faction, buildingStyle::medicine) +
                      getOfficialsValue(faction, officesOfSettlers, heroSkill::farming);
  const double farming = care + rootOfSum(frontier.cities, {&CityRow::NongYe, &CityRow::ZhiAn, &CityRow::NongGeng});
  const double comfort = care + rootOfSum(frontier.cities, {&CityRow::JianZhu, &CityRow::KaiHua, &CityRow::YiXue});
  const double northward = std::max(0.0, std::ceil(30000 + (foodPerHead - 3) * farming + (landPerHead - 10) * comfort));
  const double southward =
      std::max(0.0, std::ceil(30000 + (2 - foodPerHead) * (10000 - farming) + (8 - landPerHead) * (10000 - comfort)));
  offerAchievement(faction.story(), "Wall_4", northward);

  Map<double> shares;
  const double fromSteppe = steppe.sendOff(southward, shares);
  const double fromFrontier = frontier.sendOff(northward, shares);
  steppe.takeIn(fromFrontier, shares);
  frontier.takeIn(fromSteppe, shares);
}

double getMaintenanceFee(Influence faction) { return reckonUpkeep(faction).fee; }

void refreshMaintenanceFee(Influence faction) {
  const Upkeep upkeep = reckonUpkeep(faction);
  for (const auto& [good, held] : upkeep.fromStores) setInfluenceResource2Name(faction, good, -held);
  // The work is done and the cities earn by it, whether or not the faction can pay.
  const std::vector<City> cities = getInfluenceCity(faction, Look::mainCity);
  for (City city : cities) city.edit().extra.money += std::floor(upkeep.fee / cities.size());
  book(faction, "边塞维护", -upkeep.fee);
}

double getUpkeepOfTheWall(Influence faction) {
  return getYearlyCost(faction, [](Rate rate) { return rate.wall; });
}

double getUpkeepOfAWay(Influence faction, double days) {
  return getYearlyCost(faction, [days](Rate rate) { return rate.perWay + rate.perDay * days; });
}
