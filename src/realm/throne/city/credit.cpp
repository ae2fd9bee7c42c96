#include "realm/throne/city/credit.hpp"

#include <fmt/format.h>

#include <cmath>

#include "base/number_text.hpp"
#include "realm/affairs/actions/loans.hpp"
#include "realm/affairs/actions/process.hpp"
#include "realm/affairs/diplomacy/balance_of_power.hpp"
#include "realm/affairs/governing/city_finances.hpp"
#include "realm/affairs/trade/market.hpp"
#include "realm/affairs/treasury/income.hpp"
#include "realm/throne/orders/refusals.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/faction/faction.hpp"
#include "store/actions.hpp"

namespace {

constexpr double monthlyRate = 0.0012;
constexpr const char* whyAllIsOwed = "除去应还应贡之数，已无余钱。";

struct Terms {
  Mark CityExtra::*balance;
  double change;  // of the balance, for each tael
  const char *lack, *notice;
};
constexpr Terms termsOf[] = {{&CityExtra::debit_coin, 1, "本城没有余钱可借。", "已向{}借得{}。"},
                             {&CityExtra::debit_coin, -1, "我方不欠本城的钱。", "已向{}归还{}。"},
                             {&CityExtra::credit_coin, 1, whyAllIsOwed, "已贷给{}{}。"},
                             {&CityExtra::credit_coin, -1, "本城没有可收回的钱。", "已从{}收回{}。"},
                             {&CityExtra::debit_coin, 0, "本城没有余钱可借。", "已向{}借得{}，自下月起分期归还。"}};
static_assert(std::size(termsOf) == CityCredit::borrowByInstalments + 1);

// No city lends more than a year's taxes would pay back.
double getOpenCredit(City city) {
  constexpr double months = 12;
  return months * getExpectedTax(city) - getDebtTo(city);
}

// Beyond its people's savings a city keeps as much again for its own needs.
double getLoanable(City city) {
  return std::max(0.0, std::min(getOpenCredit(city), city->extra.money - 2 * getSavings(city)));
}

// Less what other lords are to get, also of the money that was put aside before.
double getUnowed(Influence faction) {
  const double aside = sumOf(getInfluenceCity(faction), [](City city) {
    return city->extra.credit_coin + sumOf(city->extra.trade_ship, [](const TradeLine& line) { return line.cash; });
  });
  return std::max(0., faction->Money - getRepayments(faction) - getTributeShare(faction) * (faction->Money + aside));
}

}  // namespace

std::string whyOwed(Influence faction, double money) {
  return refuseIf(money <= faction->Money && money > getUnowed(faction), whyAllIsOwed);
}

double CityCredit::mostMoney() const {
  const Terms& rule = termsOf[deal];
  if (isBorrowing()) return std::floor(getLoanable(city));
  const double purse = factionPays() ? getUnowed(city.influence()) : double{city->extra.money};
  return std::floor(rule.change < 0 ? std::min<double>(purse, city->extra.*rule.balance) : purse);
}

double CityCredit::instalment() const {
  const double months = terms.at(term);
  return std::ceil(money * (1 + monthlyRate * months) / months);
}

std::string CityCredit::why() const {
  const bool isOwing = deal == repay && city->extra.debit_coin >= 1;
  return firstOf(
      {refuseIf(!city.influence() || !city.isMatchCityLook(Look::mainCity), "只有主城可以借贷。"),
       refuseIf(deal == borrowByInstalments && findAction(city, actionStyle::cityLoan), "此城尚有分期未清。"),
       refuseIf(isBorrowing() && getOpenCredit(city) < 1, "所欠已抵本城一年赋税，不能再借。"),
       refuseIf(mostMoney() < 1, isOwing ? whyAllIsOwed : termsOf[deal].lack), whyNotWithin(money, 1, mostMoney())});
}

Price CityCredit::price() const {
  const Terms& rule = termsOf[deal];
  const double gained = factionPays() ? -money : money;
  const double own = city.influence()->Money;
  Price price{.money = factionPays() ? money : 0,
              .account = &moneyAccount::borrowing,
              .payee = city,
              .prospects = {{"金钱", own, own + gained}, {"本城府库", city->extra.money, city->extra.money - gained}}};
  const double balance = city->extra.*rule.balance, after = balance + rule.change * money;
  switch (deal) {
    case borrow: price.later = "此后共欠本城" + doNumber(after, "两"); break;
    case repay: price.gain = after > 0 ? "此后尚欠本城" + doNumber(after, "两") : "从此两清"; break;
    case borrowByInstalments:
      price.later = fmt::format("每月归还{}，共{}期", doNumber(instalment(), "两"), terms.at(term));
      break;
    default: price.prospects.push_back({"所贷", balance, after});
  }
  return price;
}

std::string CityCredit::apply() const {
  const Terms& rule = termsOf[deal];
  if (!factionPays()) {
    city.edit().extra.money -= money;
    settleMoney(city.influence(), moneyAccount::borrowing, money, {.city = city->ID});
  }
  city.edit().extra.*rule.balance += rule.change * money;
  if (deal == borrowByInstalments) {
    const double months = terms.at(term);
    const CityLoan loan{.influence = city->InfluenceID,
                        .city = city->ID,
                        .payment = instalment(),
                        .rest = instalment() * months,
                        .rest_time = months,
                        .rate = monthlyRate};
    addAction(city.story(), actionStyle::cityLoan, daysPerMonth, encode(loan));
  }
  return fmt::format(fmt::runtime(rule.notice), city.Name(), doNumber(money, "两"));
}
