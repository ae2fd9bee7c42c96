#include "realm/affairs/actions/border_market.hpp"

#include "realm/affairs/actions/process.hpp"
#include "realm/affairs/trade/trade_books.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/faction/faction.hpp"
#include "realm/world/goods/stocks.hpp"
#include "store/kinds.hpp"

void BorderTrade::Order::fields(Fields& f) {
  using Self = Order;
  F(count), F(price);
}

void BorderTrade::fields(Fields& f) {
  using Self = BorderTrade;
  F(city, "city"), F(influence, "influence"), F(speciality, "city"), F(times), F(days);
}

namespace {

const char* periodName(int times) {
  constexpr const char* names[] = {"每旬", "每月", "每季"};
  return times >= 1 && times <= std::ssize(names) ? names[times - 1] : "";
}

// Gives what was paid: only for the pieces delivered.
double buyFrom(City seller, City market, const Map<BorderTrade::Order>& orders) {
  const Influence buyer = market.influence();
  double paid = 0;
  for (const auto& [good, order] : orders) {
    const double pieces = std::floor(std::min(order.count, getCitySpecialityCount2Name(seller, good)));
    const double payment = order.price * pieces;
    if (pieces <= 0 || payment < 0 || payment > buyer->Money) continue;
    setMoney(buyer, -payment);
    setCitySpeciality2Name(seller, good, -pieces);
    setCitySpeciality2Name(market, good, pieces);
    paid += payment;
  }
  return paid;
}

}  // namespace

void refreshBorderTrade(Action action) {
  StoryInfo& story = action.story();
  const City market = cityOfFaction(story, action->city, action->influence);
  if (!market) return;

  const auto trade = decode<BorderTrade>(action->Content);
  for (const auto& [id, orders] : trade.speciality) {
    const City seller = story.cities[id];
    if (!seller || seller->InfluenceID == trade.influence) continue;
    const double paid = buyFrom(seller, market, orders);
    if (paid <= 0) continue;
    bookImport(market, {.money = paid,
                        .area = getCityAreaName(seller),
                        .carrier = "边市",
                        .period = periodName(trade.times),
                        .seller = seller});
  }
  if (trade.days) runAgain(action, std::max(1.0, *trade.days));
}
