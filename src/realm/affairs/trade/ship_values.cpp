#include "realm/affairs/trade/ship_values.hpp"

#include <algorithm>
#include <cmath>

#include "base/lists.hpp"
#include "base/numbers.hpp"
#include "realm/affairs/trade/ship_lines.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/level.hpp"
#include "realm/world/city/production.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/city/treasury.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/officer/affinity.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/identity.hpp"
#include "realm/world/officer/opinion.hpp"
#include "realm/world/officer/skills.hpp"
#include "realm/world/offices/offices.hpp"
#include "store/story.hpp"

namespace {

struct ShipKind {
  const char* good;
  const char* boat;
  double weight, hull;
};
constexpr ShipKind shipKinds[] = {{"海船", "Boat009", 12000, 1600},
                                  {"游船", "Boat010", 3600, 600},
                                  {"龙船", "Boat011", 1200, 1200},
                                  {"快船", "Boat006", 640, 640}};

constexpr Id shippingOffice = "O391"_id;

// A measure of one ship, summed over all the ships of the line.
template <class Measure> double sumOverShips(const TradeLine& line, Measure measure) {
  return sumOf(shipKinds, [&](const ShipKind& kind) { return line.need.count(Id(kind.good)) * measure(kind); });
}

const BoatRow& boatOf(const StoryInfo& story, const ShipKind& kind) { return story.reference.army_boat[Id(kind.boat)]; }

// What a learned captain makes of a hundred that the fleet would cost.
double getThrift(Hero captain, Id skill) {
  return 110 - getMathSQRT(captain.Knowledge()) - isHaveSkill(captain, skill);
}

// What the ports of call, with their sub-regions, have to offer.
struct Markets {
  double value = 0, production = 0;
};

Markets surveyMarkets(const StoryInfo& story, Id route) {
  Markets markets;
  for (City port : getPortsOfCall(story, route)) {
    const std::vector<City> hinterland = getCity2Area(port);
    const double production = sumOf(hinterland, getCityProduceValue2);
    const double people = sumOf(hinterland, [](City city) { return city->People; });
    markets.production += production;
    markets.value += port.DealValue() + 0.5 * port.CultureValue() + getMathSQRT(sumOf(hinterland, getBoom)) +
                     getMathSQRT(production) + std::cbrt(people) + std::cbrt(sumOfTreasuries(hinterland));
  }
  return markets;
}

double getTradingProfit(const StoryInfo& story, const TradeLine& line) {
  const Influence faction = story.influences[line.influence];
  const Hero captain = story.heroes[line.hero];
  if (!faction || captain.influence() != faction) return 0;
  const Markets markets = surveyMarkets(story, line.id);
  const double weight = getWeight2Ship(captain, line);
  const double cargo = getMathSQRT(weight) * getMathSQRT(1 + weight / std::max(1.0, markets.production));
  const double years = line.days / 365;
  return markets.value * getMerchantTalent(captain) * getAddValue2Conferment(faction, shippingOffice) * cargo * years *
         0.001;
}

}  // namespace

std::vector<Id> getShipKinds() {
  std::vector<Id> goods;
  for (const ShipKind& kind : shipKinds) goods.emplace_back(kind.good);
  return goods;
}

double getShipsPrice(const StoryInfo& story, const TradeLine& line) {
  return sumOverShips(line, [&](const ShipKind& kind) { return getBoatPrice(boatOf(story, kind)); });
}

double getProperty2Ship(const StoryInfo& story, const TradeLine& line) {
  return std::ceil(getShipsPrice(story, line) + line.cash);
}

double getMerchantTalent(Hero captain) {
  if (!captain) return 0;
  constexpr std::pair<Id, double> skills[] = {{heroSkill::trade, 5},
                                              {heroSkill::discipline, 4},
                                              {heroSkill::eloquence, 3},
                                              {heroSkill::divination, 2},
                                              {heroSkill::exploration, 1}};
  double talent = captain.Control() + getMathSQRT(getHeroTotal(captain));
  for (const auto& [skill, worth] : skills) talent += worth * isHaveSkill(captain, skill);
  return talent;
}

double getWeight2Ship(Hero captain, const TradeLine& line) {
  if (!captain) return 0;
  const double holds = sumOverShips(line, [](const ShipKind& kind) { return kind.weight; });
  const double percent = 90 + getMathSQRT(captain.Power()) + isHaveSkill(captain, heroSkill::rally);
  return std::ceil((holds + line.crew) * percent * 0.01);
}

double getSpeed2Ship(Hero captain, const TradeLine& line) {
  if (!captain) return 0;
  const double sails = sumOverShips(line, [&](const ShipKind& kind) { return boatOf(captain.story(), kind).Speed; });
  const double ships = sumOverShips(line, [](const ShipKind&) { return 1; });
  const double hulls = sumOverShips(line, [](const ShipKind& kind) { return kind.hull; });
  const double hands = getMathSQRT(line.crew + 500 * isHaveSkill(captain, heroSkill::speed));
  return std::ceil(100 * sails * hands / std::max(1.0, ships * hulls)) / 100;
}

double getFight2Ship(Hero captain, const TradeLine& line) {
  if (!captain) return 0;
  const double arms = sumOverShips(line, [&](const ShipKind& kind) {
    const BoatRow& boat = boatOf(captain.story(), kind);
    return boat.Attack + boat.CityAttack + boat.Defense;
  });
  const double command =
      10 + getMathSQRT(captain.Control()) + std::cbrt(captain.Power()) + std::cbrt(captain->ShuiBing);
  return std::ceil((arms + getMathSQRT(line.crew)) * command);
}

double getMonthMoney2Ship(Hero captain, const TradeLine& line) {
  if (!captain) return 0;
  const double wages = line.crew + getMathSQRT(getShipsPrice(captain.story(), line));
  return std::ceil(wages * getThrift(captain, heroSkill::craftsmanship) / 100);
}

double getSeasonMoney2Ship(Hero captain, const TradeLine& line) {
  if (!captain) return 0;
  return std::ceil(getShipsPrice(captain.story(), line) * getThrift(captain, heroSkill::craftsmanship) / 1000);
}

double getFood2Ship(Hero captain, const TradeLine& line) {
  return captain ? std::ceil(line.crew * getThrift(captain, heroSkill::farming) / 100) : 0;
}

double getPay2Ship(Hero captain, City port) {
  if (!captain) return 0;
  const double goodwill = std::cbrt(getHeroGoodOpinion(captain) + captain->Honor);
  const double distance = std::cbrt(getFriendlyDValue(captain, port.influence().Leader()));
  const double percent = 3 + goodwill - 0.2 * distance + (captain->extra.quality == heroQuality::loyal ? 1 : 0);
  return std::max(0.0, std::ceil(percent)) / 100;
}

bool isTrade2ShipRunningEnabled(City port, Id route) {
  const TradeLine* line = getLine2Ship(port, route);
  if (!line) return false;
  const Hero captain = port.story().heroes[line->hero];
  return isLive(captain) && captain->InfluenceID == line->influence;
}

double getIncome2PerShip(const StoryInfo& story, const TradeLine& line) {
  const double profit = getTradingProfit(story, line);
  if (profit >= line.money) return std::ceil(profit);
  // A poor voyage still brings a quarter of the line's base.
  const double shortfall = line.money / 2 - profit;
  return std::ceil(profit + shortfall * shortfall / std::max(1.0, line.money));
}

std::vector<City> getCustomers(Influence faction, Id route) {
  std::vector<City> customers;
  const auto offer = [&](City city) {
    if (!isEnemy2Influence(faction, city->InfluenceID)) addOnce(customers, city);
  };
  for (City port : getPortsOfCall(faction.story(), route)) {
    offer(port);
    std::ranges::for_each(getCity2Area(port, Look::mainCity), offer);
  }
  return customers;
}

double getVoyageProceeds(City port, const TradeLine& line) {
  return std::min(getIncome2PerShip(port.story(), line), sumOfTreasuries(getCustomers(port.influence(), line.id)));
}
