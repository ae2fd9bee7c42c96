#include "realm/throne/army/caravan_orders.hpp"

#include <fmt/format.h>

#include <cmath>

#include "base/lists.hpp"
#include "base/number_text.hpp"
#include "realm/affairs/computer/army_templates.hpp"
#include "realm/affairs/map/route_order.hpp"
#include "realm/affairs/soldiering/dismissal.hpp"
#include "realm/affairs/trade/caravans.hpp"
#include "realm/affairs/trade/market.hpp"
#include "realm/affairs/works/upkeep.hpp"
#include "realm/throne/orders/destinations.hpp"
#include "realm/throne/orders/refusals.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/reach.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/goods/lines.hpp"
#include "realm/world/goods/speciality.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/officer/officials.hpp"
#include "realm/world/ways/routes.hpp"
#include "store/cities.hpp"
#include "store/story.hpp"

namespace {

ArmyRow draft(const CityBusiness& order) {
  ArmyRow row = makeArmyToBusiness(order.city);
  const Army caravan(&row);
  caravan.LeaderID(order.leader->ID);
  row.Name = order.leader.FullName() + "商队";
  row.ArmyCount[armySlot::main] = order.men;
  row.extra.business_start = order.city->ID;
  row.extra.business_target = order.partner->ID;
  addBusinessArmyCount(caravan, order.men);
  setBusinessMode(caravan, order.mode);
  setBusinessQuickMode(caravan, order.isQuick);
  caravan.point(order.city.point());
  return row;
}

void foretellTrip(Price& price, const char* trip, City from, City to, Hero leader) {
  const Cargo cargo = planCargo(from, to, leader);
  const bool setsOut = isWorthTheWay(cargo, from);
  price.gain += trip + doNumber(cargo.value, "两") + (setsOut ? "" : "，不足起程");
  if (!setsOut) price.outlook = Outlook::poor;
}

}  // namespace

std::vector<Hero> CityBusiness::leaders() const {
  return sparedFirst(fittestFirst(getIdleOfficials(city), getHero2ArmyWeight));
}

std::vector<City> CityBusiness::partners() const { return getOtherMainCities(city); }

double CityBusiness::mostMen() const { return std::min<double>(city->ArmyCount, leader->ArmyCount); }

std::optional<double> CityBusiness::salesOfTrip(City from, City to) const {
  const Cargo cargo = planCargo(from, to, leader);
  if (!isWorthTheWay(cargo, from)) return {};
  const double sales = sumOf(cargo.goods(), [to](const auto& lot) {
    return isBusinessFood(lot.first) ? 0 : lot.second * getSpeciality(to.story(), lot.first)->Sell;
  });
  return std::clamp(to->extra.money - getSavings(to), 0.0, sales);
}

bool CityBusiness::hasWorthyLoad() const {
  const std::vector<Hero> carriers = leaders();
  if (carriers.empty()) return false;
  std::vector<City> near = partners();
  near.resize(std::min(near.size(), mostPartnersWeighed));
  return std::ranges::any_of(
      near, [&](City partner) { return isWorthTheWay(planCargo(city, partner, carriers.front()), city); });
}

std::string CityBusiness::why() const {
  const std::string refusal =
      firstOf({refuseIf(!city.isMatchCityLook(Look::mainCity) || getCaravansPerRound(city) == 0, "此地不能派出商队。"),
               whyNotAmong(leader, leaders(), whyNobodyIsIdle(city)), whyNotAmong(partner, partners()),
               refuseIf(city->ArmyCount < 1, "本城兵力不足。"), whyNotWithin(men, 1, mostMen())});
  return refusal.empty() ? refuseIf(findPath2City(city, partner).empty(), noRouteText) : refusal;
}

Price CityBusiness::price() const {
  ArmyRow row = draft(*this);
  Price price{.money = std::ceil(getArmyPrice2(Army(&row))), .account = &moneyAccount::businessBuy, .payee = city};
  price.prospects = {{"驻军", city->ArmyCount, city->ArmyCount - men}};
  if (!leader || !partner) return price;
  foretellTrip(price, "去程货值 ", city, partner, leader);
  if (mode != BusinessMode::single) foretellTrip(price, " · 回程货值 ", partner, city, leader);
  price.days = isQuick ? toInt(getQuickTripDays(leader, city, partner))
                       : getMarchDays(Army(&row), {ArmyOrder::march, partner->ID, findPath2City(city, partner)});
  return price;
}

std::string CityBusiness::apply() const {
  const Army caravan = addArmy(city.story(), draft(*this));
  city.ArmyCount(city->ArmyCount - men);
  return "【" + caravan->Name + "】已组建，货物备齐便前往" + partner.Name() + "。";
}

std::string CaravanDisband::why() const {
  return firstOf({refuseIf(!army || army->ArmyType != armyType::caravan, chooseSomething),
                  refuseIf(!army.CityPosition(), "商队尚在途中。")});
}

std::string CaravanDisband::apply() const {
  const double men = addToGarrison(army.CityPosition(), army->ArmyCount[armySlot::main]);
  army.edit().ArmyCount[armySlot::main] -= men;
  setArmyDismiss(army);
  return fmt::format("【{}】已解散，{}人编入驻军。", army->Name, men);
}

CityTradeList CityTradeList::suggested(City city) {
  CityTradeList list{city, city->extra.business_speciality};
  if (!list.goods.empty()) return list;
  list.goods = filtered(list.offered(), [city](Id good) {
    return isHaveCitySpeciality2Produce(city, good) && isMerchandise(city.story(), getSpeciality(city.story(), good));
  });
  return list;
}

std::vector<Id> CityTradeList::offered() const {
  std::vector<Id> all = city->extra.business_speciality;
  for (Id good : city->extra.city_speciality) addOnce(all, good);
  for (const auto& [good, count] : getCitySpeciality(city)) addOnce(all, good);
  const EngineeringRow* work = isEngineering(city) ? getCityEngineering2City(city.story(), city->ID) : nullptr;
  const Stock taken = work ? getWorkCost(*work).resource : Stock();
  std::erase_if(all, [&](Id good) { return taken.count(good) > 0; });
  return all;
}

std::string CityTradeList::why() const { return goods.empty() ? "" : whyNotAmong(goods, offered()); }

std::string CityTradeList::apply() const {
  clearSpeciality2Business(city);
  for (Id good : goods) setNewSpeciality2Business(city, good);
  return fmt::format("{}的贸易清单现有{}种货物。", city.Name(), goods.size());
}

std::string SuggestedTradeLists::question() const {
  return fmt::format("主公，臣拟将{}城所产的商货，各自列入其贸易清单。是否照办？", cities.size());
}

std::string SuggestedTradeLists::why() const { return refuseIf(cities.empty(), chooseSomething); }

std::string SuggestedTradeLists::apply() const {
  for (City city : cities) CityTradeList::suggested(city).apply();
  return fmt::format("{}城的商货即日上市。", cities.size());
}
