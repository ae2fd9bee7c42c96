#include "realm/affairs/treasury/forecast.hpp"

#include <fmt/format.h>

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/affairs/actions/automatic_purchase.hpp"
#include "realm/affairs/actions/loans.hpp"
#include "realm/affairs/actions/process.hpp"
#include "realm/affairs/court/court.hpp"
#include "realm/affairs/court/supplies.hpp"
#include "realm/affairs/court/sway.hpp"
#include "realm/affairs/diplomacy/balance_of_power.hpp"
#include "realm/affairs/governing/city_finances.hpp"
#include "realm/affairs/trade/house_business.hpp"
#include "realm/affairs/trade/market.hpp"
#include "realm/affairs/treasury/income.hpp"
#include "realm/affairs/works/upkeep.hpp"
#include "realm/world/army/codes.hpp"
#include "realm/world/army/upkeep.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/faction/faction.hpp"

namespace {

// Vassals pay once a season, the lords of the emperor's court every month.
double getMonthsTribute(Influence faction) {
  const City palace = getPlayersPalace(getKing(faction));
  const double supplies =
      palace ? sumOf(getSupplies(palace), [](const Supply& one) { return one.isPaid ? one.money : 0; }) : 0;
  const double tribute = getTributeTo(faction, &InfluenceRow::Money) - faction->Money * getTributeShare(faction);
  return tribute * roundsPerMonth / roundsPerSeason + getExpectedDues(faction) - supplies;
}

// Taxes and pay fall due once a month, the armies' keep and all standing orders every round.
LedgerLines forecastOrdinaryMonth(Influence faction) {
  const std::vector<Army> armies = getInfluenceArmy(faction, {armyType::battle});
  const double keep = roundsPerMonth * (sumOf(armies, useMoneyPerTurn) + sumOf(armies, useMoneyByAddRound));
  const std::vector<City> cities = getInfluenceCity(faction, Look::mainCity);
  const double lent = sumOf(cities, [](City city) -> double { return city->extra.credit_coin; });
  return {{moneyAccount::tax.name, "各城月税，以府库所有为限。每年可改一次税率",
           sumOf(getInfluenceCity(faction), getPayableTax)},
          {moneyAccount::storeUse.name, "随各城的存货与府库起落", sumOf(getInfluenceCity(faction), getExpectedSales)},
          {moneyAccount::tradingTax.name, "各家商号每季所纳，按月摊算",
           sumOf(getInfluenceCity(faction), getHousesTax) * roundsPerMonth / roundsPerSeason},
          {moneyAccount::officalIncome.name, fmt::format("官员{}人", getInfluenceHero(faction).size()),
           -getInfluencePay(faction)},
          {moneyAccount::resourceIncome.name, "各城与作坊的工匠", -getInfluenceWages(faction)},
          {monthsService, "我方欠各城" + doNumber(sumOf(cities, getDebtTo), "两") + "，贷出" + doNumber(lent, "两"),
           sumOf(cities, getMonthsService)},
          {moneyAccount::armyUse.name, fmt::format("战斗部队{}支", armies.size()), -keep},
          {moneyAccount::engineering.name, "大型工程按旬所耗，缺料停工的不计",
           -roundsPerMonth * getRoundsWorks(faction).money},
          {moneyAccount::tradeImport.name, "各城太守按旬自动采购", -roundsPerMonth * getRoundsPurchases(faction)},
          {moneyAccount::scottare.name, "属国与诸侯所献，减去献给宗主与天子的", getMonthsTribute(faction)}};
}

}  // namespace

double getPayableTax(City city) {
  const double wages = city.isMatchCityLook(Look::worksOrMine) ? getExpectedWages(city) : 0;
  return std::min<double>(getExpectedTax(city), city->extra.money + wages);
}

LedgerLines forecastMoney(Influence faction) {
  LedgerLines lines = forecastOrdinaryMonth(faction);
  const auto service = std::ranges::find(lines, monthsService, &LedgerLine::name);
  lines.insert(std::next(service), {dueToLords, "向诸侯所借，月内一次还清", -getRepayments(faction, daysPerMonth)});
  return lines;
}

double getMonthsBalance(Influence faction) {
  return sumOf(forecastOrdinaryMonth(faction), [](const LedgerLine& line) { return line.amount; });
}

double getIdleMoney(Influence faction) {
  constexpr double months = 6;
  const double expenses =
      -sumOf(forecastOrdinaryMonth(faction), [](const LedgerLine& line) { return std::min(0., line.amount); });
  return std::max(0., faction->Money - getRepayments(faction) - months * expenses);
}
