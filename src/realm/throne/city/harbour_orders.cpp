#include "realm/throne/city/harbour_orders.hpp"

#include <fmt/format.h>

#include <cmath>

#include "base/number_text.hpp"
#include "realm/affairs/actions/ocean_voyage.hpp"
#include "realm/affairs/trade/sea_charts.hpp"
#include "realm/affairs/trade/ship_lines.hpp"
#include "realm/affairs/trade/ship_values.hpp"
#include "realm/throne/city/credit.hpp"
#include "realm/throne/orders/refusals.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/officer/officials.hpp"
#include "store/actions.hpp"
#include "store/items.hpp"

namespace {

constexpr const char* noShips = "港内无船。";
constexpr double piecesPerEconomy = 100;

std::vector<City> getHomeBases(City port) {
  const City capital = getCapital2Area(port);
  if (capital == port || capital->InfluenceID != port->InfluenceID) return {port};
  return {port, capital};
}

// Whose garrisons give a crew, and how many men each: the harbour's own first.
std::vector<std::pair<City, double>> getCrewByBase(City port, double crew) {
  std::vector<std::pair<City, double>> shares;
  for (City base : getHomeBases(port)) {
    const double men = std::min<double>(crew, base->ArmyCount);
    if (men > 0) shares.emplace_back(base, men);
    crew -= men;
  }
  return shares;
}

std::string whyNoSailing(City port) { return refuseIf(!port.isMatchCityLook(Look::tradeShipPort), "此港不能发航。"); }

std::string whyNoLine(City port, Id route) { return refuseIf(!getLine2Ship(port, route), chooseSomething); }

// What a voyage earns goes by its length, and that by the captain.
void putInCommand(TradeLine& line, Hero captain, const StoryInfo& story) {
  line.hero = captain->ID;
  const auto points = static_cast<double>(getRoutePoints(story, line.id).size());
  line.days = std::ceil(ratio(points, getSpeed2Ship(captain, line)));
  // Every voyage earns a quarter of this, however poor and short it is. Were it all the funds, a skiff would be a mint.
  const double seasons = std::min(1.0, line.days / (roundsPerSeason * daysPerRound));
  line.money = std::min<double>(line.money, std::floor(getShipsPrice(story, line) * seasons));
}

const OceanDestination* findDestination(Id chart) {
  const auto lands = OCEAN_BLOCK_CITY();
  const auto found = std::ranges::find(lands, chart, &OceanDestination::route);
  return found == lands.end() ? nullptr : &*found;
}

}  // namespace

Stock getShipsAtHand(Influence faction) {
  Stock ships;
  for (Id kind : getShipKinds()) ships.add(kind, getInfluenceResource2Name(faction, kind));
  return ships;
}

std::vector<Hero> getCaptains(City port) {
  const std::vector<TradeLine> sailing = getInfluenceTrade2Ship(port.influence());
  std::vector<Hero> free;
  for (City base : getHomeBases(port))
    for (Hero hero : getIdleOfficials(base))
      if (std::ranges::count(sailing, hero->ID, &TradeLine::hero) == 0) free.push_back(hero);
  return fittestFirst(free, getMerchantTalent);
}

// ---- opening a line

std::vector<Id> OpenShipLine::routes() const {
  std::vector<Id> free;
  for (const TradeShipRow* row : getInfluenceTrade2City(city.story(), city->ID))
    if (!getLine2Ship(city, row->ID)) free.push_back(row->ID);
  return free;
}

double OpenShipLine::mostCrew() const {
  return sumOf(getHomeBases(city), [](City base) { return base->ArmyCount; });
}

TradeLine OpenShipLine::line() const {
  const StoryInfo& story = city.story();
  TradeLine line;
  line.id = route;
  line.name = story.reference.influence_trade_ship[route].Name;
  line.influence = city->InfluenceID;
  line.cash = line.money = funds;
  line.crew = crew;
  line.need = ships;
  putInCommand(line, captain, story);
  return line;
}

std::string OpenShipLine::why() const {
  const Stock atHand = getShipsAtHand(city.influence());
  return firstOf({whyNoSailing(city), refuseIf(getLine2Ship(city, route), "此航线已有船队。"),
                  whyNotAmong(route, routes()), whyNotAmong(captain, getCaptains(city), whyNobodyIsIdle(city)),
                  refuseIf(atHand.empty(), noShips), whyNotInStock(ships, atHand),
                  refuseIf(mostCrew() < 1, "本城兵力不足。"), whyNotWithin(crew, 1, mostCrew()), whyNotWithin(funds, 1),
                  whyOwed(city.influence(), funds)});
}

Price OpenShipLine::price() const {
  Price price{.money = funds, .account = &moneyAccount::businessBuy, .goods = ships};
  for (const auto& [base, men] : getCrewByBase(city, crew))
    price.prospects.push_back({base.Name() + "驻军", base->ArmyCount, base->ArmyCount - men});
  const TradeLine planned = line();
  if (!route || planned.days <= 0) return price;
  price.days = toInt(planned.days);
  price.gain = "每航得钱 " + doNumber(getVoyageProceeds(city, planned), "两");
  return price;
}

std::string OpenShipLine::apply() const {
  const TradeLine opened = line();
  city.edit().extra.trade_ship.push_back(opened);
  for (const auto& [base, men] : getCrewByBase(city, crew)) base.ArmyCount(base->ArmyCount - men);
  captain.Position(city->ID);
  return "航线【" + opened.name + "】已开辟，船队不日起航。";
}

// ---- running it

std::string ChangeCaptain::why() const {
  return firstOf({whyNoLine(city, route), whyNotAmong(captain, getCaptains(city), whyNobodyIsIdle(city))});
}

std::string ChangeCaptain::apply() const {
  TradeLine line = *getLine2Ship(city, route);
  putInCommand(line, captain, city.story());
  setTradeShip(city, line);
  captain.Position(city->ID);
  return "航线【" + line.name + "】改由" + captain.FullName() + "统领。";
}

std::string FundShipLine::why() const {
  return firstOf({whyNoLine(city, route), whyNotWithin(funds, 1), whyOwed(city.influence(), funds)});
}

Price FundShipLine::price() const {
  const TradeLine* line = getLine2Ship(city, route);
  const double cash = line ? +line->cash : 0;
  return {.money = funds, .account = &moneyAccount::businessBuy, .prospects = {{"船队资金", cash, cash + funds}}};
}

std::string FundShipLine::apply() const {
  TradeLine line = *getLine2Ship(city, route);
  line.cash += funds;
  setTradeShip(city, line);
  return "航线【" + line.name + "】现有资金" + doNumber(line.cash, "两。");
}

std::string DismissShipLine::why() const { return whyNoLine(city, route); }

std::string DismissShipLine::apply() const {
  const TradeLine line = *getLine2Ship(city, route);
  dismissTradeShip(city, route);
  return "航线【" + line.name + "】已解散，收回资金" + doNumber(line.cash, "两，船只与水手留在本港。");
}

// ---- the ocean

std::vector<const OceanDestination*> SendOceanVoyage::destinations() const {
  std::vector<const OceanDestination*> lands;
  for (Id known : city.influence()->extra.ocean_block)
    if (const OceanDestination* land = findDestination(known)) lands.push_back(land);
  return lands;
}

double SendOceanVoyage::proceeds(const OceanDestination& land, double money) {
  return std::ceil(money * (110 + 2 * land.economy) / 100);
}

std::string SendOceanVoyage::why() const {
  const double ships = getInfluenceResource2Name(city.influence(), Id("海船"));
  return firstOf({whyNoSailing(city), refuseIf(bool(findAction(city, actionStyle::oceanVoyage)), "船队尚未归航。"),
                  refuseIf(ships < leastShips, fmt::format("远洋须有海船{}艘。", leastShips)),
                  whyNotAmong(findDestination(chart), destinations()), whyNotWithin(money, leastMoney, mostMoney)});
}

Price SendOceanVoyage::price() const {
  Price price{.money = money, .account = &moneyAccount::tradeImport};
  if (const OceanDestination* land = findDestination(chart)) {
    price.days = toInt(land->day);
    price.gain =
        fmt::format("带回 {}，异域货物{}件", doNumber(proceeds(*land, money), "两"), piecesPerEconomy * land->economy);
  }
  return price;
}

std::string SendOceanVoyage::apply() const {
  const OceanDestination& land = *findDestination(chart);
  const OceanVoyage voyage{.city = city->ID,
                           .influence = city->InfluenceID,
                           .name = std::string(land.name),
                           .money = proceeds(land, money),
                           .speciality = land.speciality,
                           .count = piecesPerEconomy * land.economy};
  addAction(city.story(), actionStyle::oceanVoyage, land.day, encode(voyage));
  return fmt::format("船队已扬帆前往【{}】，{}天后归航。", land.name, land.day);
}
