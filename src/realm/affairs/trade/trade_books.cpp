#include "realm/affairs/trade/trade_books.hpp"

#include <fmt/format.h>

#include "realm/world/city/statistics.hpp"
#include "realm/world/common/ledgers.hpp"

namespace {

void enterSale(City seller, const MoneyAccount& account, const ForeignDeal& deal) {
  addUseMoney(seller.influence(), account, deal.money,
              {.city = seller->ID,
               .name = deal.area,
               .note = fmt::format("{}{}件 {}", deal.good.text(), deal.count, deal.carrier)});
}

}  // namespace

void bookImport(City buyer, const ForeignDeal& deal) {
  const City place = deal.seller ? deal.seller : buyer;
  addUseMoney(buyer.influence(), moneyAccount::tradeImport, deal.money,
              {.city = place->ID, .note = deal.area + " " + deal.carrier + " " + deal.period});
  countImport(buyer, deal.region, deal.money);
}

void countImport(City buyer, Id region, double money) {
  setCityData2Value(buyer, &CityYear::tr, -money);
  setCityData2Value(buyer, &CityYear::tri, money);
  if (region) setCityData2Value(buyer, &CityYear::trid, region, money);
}

void bookExport(City seller, const ForeignDeal& deal) {
  enterSale(seller, moneyAccount::tradeSell, deal);
  setCityData2Value(seller, &CityYear::tr, deal.money);
  setCityData2Value(seller, &CityYear::tre, deal.money);
  if (deal.region) setCityData2Value(seller, &CityYear::tred, deal.region, deal.money);
}

void bookSaleToVisitors(City seller, const ForeignDeal& deal) { enterSale(seller, moneyAccount::tradeGain, deal); }
