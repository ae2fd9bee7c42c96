#include "realm/trade/trade_books.hpp"

#include "realm/city/statistics.hpp"
#include "realm/common/ledgers.hpp"

static void enterSale(City seller, std::string_view category, const ForeignDeal& deal) {
  addUseMoney(seller.influence(), category, deal.money);
  addUseInfo2(seller.influence(), "trade_export",
              {.city = seller->ID,
               .area = deal.area,
               .speciality = deal.good.text(),
               .count = deal.count,
               .money = deal.money,
               .carrier = deal.carrier});
}

void bookImport(City buyer, const ForeignDeal& deal) {
  const City place = deal.seller ? deal.seller : buyer;
  addUseMoney(buyer.influence(), "tradeimport", deal.money);
  addUseInfo2(buyer.influence(), "trade_import",
              {.city = place->ID,
               .name = place.Name(),
               .area = deal.area,
               .money = deal.money,
               .carrier = deal.carrier,
               .period = deal.period});
  setCityData2Value(buyer, &CityYear::tr, -deal.money);
  setCityData2Value(buyer, &CityYear::tri, deal.money);
  if (deal.region) setCityData2Value(buyer, &CityYear::trid, deal.region, deal.money);
}

void bookExport(City seller, const ForeignDeal& deal) {
  enterSale(seller, "tradesell", deal);
  setCityData2Value(seller, &CityYear::tr, deal.money);
  setCityData2Value(seller, &CityYear::tre, deal.money);
  if (deal.region) setCityData2Value(seller, &CityYear::tred, deal.region, deal.money);
}

void bookSaleToVisitors(City seller, const ForeignDeal& deal) { enterSale(seller, "tradegain", deal); }
