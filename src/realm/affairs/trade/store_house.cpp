#include "realm/affairs/trade/store_house.hpp"

#include "realm/affairs/trade/market.hpp"
#include "realm/world/city/census.hpp"
#include "realm/world/city/neighbours.hpp"
#include "realm/world/city/transfer.hpp"
#include "realm/world/goods/stocks.hpp"

namespace {

using StockSetter = void (*)(City city, Id good, double amount);

void gather(Stock& pool, City source, const Stock& goods, StockSetter change) {
  for (const auto& [good, count] : goods) {
    pool.add(good, count);
    change(source, good, -count);
  }
}

void distribute(const Stock& pool, const std::vector<City>& receivers, StockSetter change) {
  for (const auto& [good, count] : pool) {
    const std::vector<double> shares = shareOut(count, receivers.size());
    for (std::size_t i = 0; i < receivers.size(); ++i) change(receivers[i], good, shares[i]);
  }
}

}  // namespace

void refreshAllocateStore(City storeHouse) {
  const std::vector<Id>& styles = storeHouse->extra.allocate_speciality_type;
  if (!storeHouse.isMatchCityLook(Look::postHouse) || styles.empty()) return;
  const std::vector<City> members = getOwnNearMainCity(storeHouse);
  Stock pool;
  for (City member : members) gather(pool, member, getCitySpeciality2Style(member, styles), setCitySpeciality2Name);
  distribute(pool, members, setCitySpeciality2Name);
}

void refreshStore2(City storeHouse) {
  if (!storeHouse.isMatchCityLook(Look::postHouse) || storeHouse->extra.transport_store <= 0) return;
  const std::vector<City> receivers = getOwnNearMainCity(storeHouse);
  if (receivers.empty()) return;
  Stock pool;
  for (City source : getNearCity(storeHouse))
    if (getRoundProduceValue(source) > 0) gather(pool, source, getMarketSurplus(source), setCityStore2Name);
  distribute(pool, receivers, setCityStore2Name);
}
