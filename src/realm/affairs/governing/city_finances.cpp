#include "realm/affairs/governing/city_finances.hpp"

#include <cmath>

#include "base/lists.hpp"
#include "realm/affairs/actions/loans.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/city/transfer.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/common/ledgers.hpp"
#include "store/actions.hpp"

namespace {

// Rates are in ten-thousandths, which keeps round sums round.
constexpr double borrowingRate = 12, lendingRate = 15, arrearsRate = 10;

double getInterest(double debt, double rate) { return std::ceil(debt * rate / 10000); }

template <class Debtor, class Creditor> double serve(Mark& debt, double rate, Debtor& debtor, Creditor& creditor) {
  const double interest = getInterest(debt, rate);
  if (debtor >= interest) return transfer(debtor, creditor, interest);
  debt += getInterest(debt, arrearsRate);
  return 0;
}

// What its faction pays it back month by month.
CityLoan getInstalments(City city) {
  const Action action = findAction(city, actionStyle::cityLoan);
  const auto loan = action ? decode<CityLoan>(action->Content) : CityLoan();
  return loan.influence == city->InfluenceID && loan.type <= 0 ? loan : CityLoan();
}

}  // namespace

double getMonthsService(City city) {
  return getInterest(city->extra.credit_coin, lendingRate) - getInterest(city->extra.debit_coin, borrowingRate) -
         getInstalments(city).payment;
}

double getDebtTo(City city) { return city->extra.debit_coin + getInstalments(city).rest; }

void refreshCityDebitAndCredit(City city) {
  if (!city.isMatchCityLook(Look::mainCity)) return;
  const Influence faction = city.influence();
  if (!faction) return;
  CityExtra& own = city.edit().extra;
  auto& treasury = faction.edit().Money;
  addUseMoney(faction, moneyAccount::debitRate, serve(own.debit_coin, borrowingRate, treasury, own.money),
              {.city = city->ID});
  addUseMoney(faction, moneyAccount::creditRate, serve(own.credit_coin, lendingRate, own.money, treasury),
              {.city = city->ID});
}

void setCityCoin2AreaCity1(City place) {
  if (!place.isMatchCityLook(Look::worksOrMine) || !isCity2Player(place)) return;
  std::vector<City> cities = getOwnMainCity2Area(place);
  std::erase(cities, place);
  double left = std::floor(place->extra.money / 2);
  const double share = std::ceil(ratio(left, static_cast<double>(cities.size())));
  for (City city : cities) left -= transfer(place.edit().extra.money, city.edit().extra.money, std::min(left, share));
}

void refreshMoney2City(City place) {
  Amount& money = place.edit().extra.money;
  if (money <= 0 || place.isMatchCityLook(Look::mainCity) || !isCity2Influence(place)) return;
  if (const City parent = isAttachedCity(place); parent && parent->InfluenceID == place->InfluenceID) {
    transfer(money, parent.edit().extra.money, money);
    return;
  }
  const std::vector<City> receivers = getOwnMainCity2Area(place);
  if (receivers.empty()) return;
  const double people = sumOf(receivers, [](City city) { return city->People; });
  const double total = money;
  const double evenShare = std::floor(total / static_cast<double>(receivers.size()));
  if (people <= 0 && evenShare <= 0) return;
  for (City city : receivers)
    transfer(money, city.edit().extra.money, people > 0 ? roundHalfUp(city->People / people * total) : evenShare);
  transfer(money, receivers.back().edit().extra.money, money);  // what the rounding has left
}
