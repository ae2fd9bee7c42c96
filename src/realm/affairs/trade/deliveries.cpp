#include "realm/affairs/trade/deliveries.hpp"

#include <cmath>

#include "realm/world/city/harvest.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/goods/stocks.hpp"
#include "store/story.hpp"

bool canDeliver(City place) { return isAnyLook(place, {Look::mineOrFieldWorks, Look::tradeShipPort}); }

void refreshTransportSpeciality(City place) {
  if (!isCity2Player(place) || !canDeliver(place)) return;
  const City receiver = place.story().cities[place->extra.transport_city];
  if (!receiver || receiver == place) return;
  if (receiver->InfluenceID != place->InfluenceID) {
    place.edit().extra.transport_city = {};
    return;
  }
  receiveGoods(receiver, getCitySpeciality(place));
  clearCitySpeciality(place);
}

void refreshFood2Employ(City city) { harvestHiredFields(city, city.story().date()); }

void harvestHiredFields(City city, Date date) {
  if (city->extra.employ_fields <= 0 || !city.isMatchCityLook(Look::mainCity) || !city.influence()) return;
  const int harvests = getCityRipe(city);
  if (!date.isFstRoundOfMonth() || !isHarvestMonth(harvests, date.month())) return;
  const double food = std::ceil((city->NongYe + city->NongGeng) * city->extra.employ_fields / (500 * (1 + harvests)));
  settleFood(city.influence(), foodAccount::field2Employ, food, {.city = city->ID});
}
