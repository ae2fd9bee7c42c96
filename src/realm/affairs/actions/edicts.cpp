#include "realm/affairs/actions/edicts.hpp"

#include <algorithm>
#include <cmath>

#include "base/id_list.hpp"
#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "base/numbers.hpp"
#include "base/text.hpp"
#include "realm/affairs/actions/process.hpp"
#include "realm/world/city/transfer.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/faction/relations.hpp"
#include "realm/world/faction/resources.hpp"
#include "realm/world/faction/scores.hpp"
#include "realm/world/goods/codes.hpp"
#include "realm/world/goods/stocks.hpp"
#include "store/items.hpp"
#include "store/kinds.hpp"
#include "store/story.hpp"

void CityEdict::fields(Fields& f) {
  using Self = CityEdict;
  F(influence, "influence"), F(citys, "city");
}

void SeedLoans::fields(Fields& f) {
  using Self = SeedLoans;
  F(influence, "influence"), F(citys, "city"), F(rate), F(money);
}

void ProvisionEdict::fields(Fields& f) {
  using Self = ProvisionEdict;
  F(influence, "influence"), F(influences, "influence");
}

void OutlawedLord::fields(Fields& f) {
  using Self = OutlawedLord;
  F(influence, "influence"), F(target_influence, "influence");
}

namespace {

// None unless it is the player.
Influence findIssuer(Action action) {
  const Influence player = action.story().player();
  return player && player->ID == action->influence ? player : Influence();
}

std::vector<City> getFavouredCities(Action action) {
  std::vector<City> cities;
  for (Id id : decode<CityEdict>(action->Content).citys)
    if (const City city = cityOfFaction(action.story(), id, action->influence)) cities.push_back(city);
  return cities;
}

// Brings up to that many units, of the goods in a random order, from the faction's stocks into the city's market.
double stockMarket(City city, const std::vector<Id>& goods, double wanted, Stock& available) {
  Stock given;
  double units = 0;
  for (Id good : city.story().random.randomSort(goods)) {
    const double count = std::min(wanted - units, available.count(good));
    if (count <= 0) continue;
    available.add(good, -count);
    given.add(good, count);
    setCityStore2Name(city, good, count);
    units += count;
  }
  useInfluenceResource2Names(city.influence(), given);
  return units;
}

struct Handout {
  std::string cities;  // their names
  std::string units;
};

Handout handOut(Action action, const std::vector<Id>& goods, double (*ration)(double people)) {
  Stock available = getInfluenceResource(findIssuer(action));
  std::vector<std::string> names;
  double total = 0;
  for (City city : getFavouredCities(action)) {
    const double units = stockMarket(city, goods, std::ceil(ration(city->People)), available);
    if (units > 0) names.push_back(city.Name());
    total += units;
  }
  return {join(names, "、"), numberText(total)};
}

void provision(Influence issuer, Influence lord, int leagueRounds) {
  const double shortfall = getProvisionNeed(lord);
  if (shortfall <= 0 || shortfall > issuer->Food) return;
  transfer(issuer.edit().Food, lord.edit().Food, shortfall);
  addUseFood(lord, foodAccount::diplomacy, shortfall);
  const int roundsAgreed = toInt(getRoundsLeft2League(issuer, lord->ID));  // no league is cut short
  allyByEdict(issuer, lord, std::max(leagueRounds, roundsAgreed));
  setInfluenceContribution2King(issuer, issuer.story().random.randomNumber(1, 4));
  addUseFood(issuer, foodAccount::influenceSacrifice, -shortfall,
             {.name = "因《滋兵诏》支出", .note = lord->InfluenceName});
}

}  // namespace

void allyByEdict(Influence issuer, Influence lord, int rounds) {
  const bool isFreed = isMain2Influence(issuer, lord->ID);
  setInfluenceLeague(issuer, lord->ID, 100, Tie::league, rounds);
  if (isFreed) addFactionInfo(issuer, {lord->InfluenceName + "奉诏与我结盟，不再是我方附庸。", noteTopic::throne});
}

void refreshKingLaw1(Action action) {
  const Influence issuer = findIssuer(action);
  if (!issuer) return;
  const std::vector<City> cities = getFavouredCities(action);
  const double people = sumOf(cities, [](City city) { return city->People; });
  const double cost = std::min<double>(issuer->Money, std::ceil(people * 0.01));
  if (cost <= 0) return;
  setMoney(issuer, -cost);
  const double relief = 2 * cost;  // the gentry give as much again
  double left = relief;
  for (City city : cities) {
    const double share = std::min(left, roundHalfUp(relief * city->People / people));
    city.edit().extra.money += share;
    left -= share;
  }
  addUseMoney(issuer, moneyAccount::influenceSacrifice, -cost, {.name = "因《恤民诏》支出·支"});
}

void refreshKingLaw2(Action action) {
  if (!findIssuer(action)) return;
  const auto [cities, units] =
      handOut(action, splitIds("稻米,小麦,粟米,高粱"), [](double people) { return people * 0.01; });
  addMutingInfo(action.story(), {"【平粮诏】从" + cities + "官仓转入粮食" + units + "份到民仓。", noteTopic::throne});
}

void refreshKingLaw3(Action action) {
  if (!findIssuer(action)) return;
  std::vector<Id> goods;
  for (const SpecialityRow* good :
       getCitySpeciality2Style(action.story(), {goodsStyle::staples, goodsStyle::clothing, goodsStyle::delicacies}))
    goods.push_back(good->Name);
  const auto [cities, units] = handOut(action, goods, [](double people) { return std::pow(people, 0.3); });
  addMutingInfo(action.story(), {"【实仓诏】从" + cities + "官仓转入粮食、衣裳和工艺类共" + units + "件商品到民仓。",
                                 noteTopic::throne});
}

void refreshKingLaw4(Action action) {
  const Influence issuer = findIssuer(action);
  const auto loans = decode<SeedLoans>(action->Content);
  if (!issuer || loans.citys.empty()) return;
  std::vector<std::string> payers;
  double total = 0;
  for (const auto& [id, owed] : loans.citys) {
    const City city = action.story().cities[id];
    const double paid = city ? transfer(city.edit().extra.money, issuer.edit().Money, owed) : 0;
    if (paid > 0) payers.push_back(city.Name());
    total += paid;
  }
  addUseMoney(issuer, moneyAccount::creditRate, total);
  addMutingInfo(issuer,
                {"【青苗诏】从" + join(payers, "、") + "收回贷款利息共" + doNumber(total) + "两。", noteTopic::throne});
}

double getProvisionNeed(Influence lord) {
  constexpr double provisionDays = 180;
  return lord->UseFoodPerDay * provisionDays - lord->Food;
}

void refreshKingLaw6(Action action) {
  const StoryInfo& story = action.story();
  const Influence issuer = story.influences[action->influence];
  if (!issuer) return;
  for (Id id : decode<ProvisionEdict>(action->Content).influences)
    if (const Influence lord = story.influences[id]; lord && lord != issuer)
      provision(issuer, lord, toInt(action->Days / daysPerRound));
}
