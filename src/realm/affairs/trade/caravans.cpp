#include "realm/affairs/trade/caravans.hpp"

#include <fmt/format.h>

#include <cmath>

#include "base/number_text.hpp"
#include "realm/affairs/actions/unseen_marches.hpp"
#include "realm/affairs/soldiering/departure.hpp"
#include "realm/world/army/army.hpp"
#include "realm/world/army/caravan.hpp"
#include "realm/world/army/orders.hpp"
#include "realm/world/army/troops.hpp"
#include "realm/world/city/garrison.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/production.hpp"
#include "realm/world/common/action_styles.hpp"
#include "realm/world/common/ledgers.hpp"
#include "realm/world/common/reports.hpp"
#include "realm/world/goods/lines.hpp"
#include "realm/world/goods/prices.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/officer/attributes.hpp"
#include "realm/world/officer/codes.hpp"
#include "realm/world/officer/skills.hpp"
#include "realm/world/ways/routes.hpp"
#include "store/actions.hpp"
#include "store/cities.hpp"

namespace {

struct Lot {
  Id good;
  double count, value;
  Stock Cargo::*source;
};

class Market {
 public:
  explicit Market(City city) : city(city), produceValue(getCityProduceValue2(city)) {}
  bool lacks(Id good) const {
    return getSpecialitySell2Standard2(city, good, getCityStoreCount2Name(city, good), produceValue) <= plentifulRatio;
  }

 private:
  City city;
  double produceValue;
};

std::vector<Lot> findLots(City city, City partner) {
  constexpr double leastOnSale = 10, shareOfMarket = 0.1;
  const double most = std::ceil(getMathSQRT(partner->People));
  const Market here(city), there(partner);
  std::vector<Lot> lots;
  const auto offer = [&](Speciality good, double spare, Stock Cargo::*source) {
    const double count = std::min(most, spare);
    if (count > 0 && there.lacks(good->Name)) lots.push_back({good->Name, count, good->Buy * count, source});
  };
  for (Speciality good : getCitySpeciality2Business(city))
    if (isMerchandise(city.story(), good)) offer(good, getCitySpecialityCount2Name(city, good->Name), &Cargo::produced);
  for (const auto& [name, count] : getCityStore(city))
    if (const Speciality good = getSpeciality(city.story(), name); good && count > leastOnSale && !here.lacks(name))
      offer(good, std::ceil(count * shareOfMarket), &Cargo::market);
  std::ranges::stable_sort(lots, {}, &Lot::value);
  return lots;
}

// From the garrison, as far as that reaches. False when the faction cannot pay for them.
bool fillUp(Army caravan, City city) {
  const double men =
      std::clamp<double>(getBusinessArmyCount(caravan) - caravan->ArmyCount[armySlot::main], 0, city->ArmyCount);
  ArmyRow filled = getCloneArmy(caravan);
  filled.ArmyCount[armySlot::main] += men;
  const double price = std::ceil(getArmyPrice2(Army(&filled)) - getArmyPrice2(caravan));
  if (city.influence()->Money < price) return false;
  city.edit().extra.money += settleMoney(city.influence(), moneyAccount::businessBuy, price, {.army = caravan->ID});
  city.ArmyCount(city->ArmyCount - men);
  caravan.edit().ArmyCount[armySlot::main] += men;
  return true;
}

void load(Army caravan, City city, const Cargo& cargo) {
  for (const auto& [good, count] : cargo.produced) setCitySpeciality2Name(city, good, -count);
  for (const auto& [good, count] : cargo.market) setCityStore2Name(city, good, -count);
  caravan.edit().extra.business_store = cargo.goods();
}

void leaveUnseen(Army caravan, City city, City partner) {
  addAction(city.story(), actionStyle::quickCaravan, getQuickTripDays(caravan.Leader(), city, partner),
            encode(QuickCaravan{caravan->ID, city->InfluenceID}));
  caravan.point(city.point());
  caravan.edit().isOut = 1;
  caravan.Position({});
  caravan.Leader().Position({});
}

// Returns why it stays; "" when it has set out.
std::string setBusinessTeam(City city, City partner, Army caravan) {
  const Cargo cargo = planCargo(city, partner, caravan.Leader());
  if (!isWorthTheWay(cargo, city))
    return fmt::format("可运往{}的货值只有{}", partner.Name(), doNumber(cargo.value, "两"));
  Route route = findPath2City(city, partner);
  if (route.empty()) return "往" + partner.Name() + "的道路不通";
  if (!fillUp(caravan, city)) return "无钱补足人手";

  setOrder(caravan, {ArmyOrder::march, partner->ID, std::move(route)});
  caravan.edit().FromCity = city->ID;
  load(caravan, city, cargo);
  if (getBusinessQuickMode(caravan)) leaveUnseen(caravan, city, partner);
  else setArmyOutside(caravan);
  return "";
}

void reportWaiting(Army caravan, City city, const std::string& why) {
  addMutingInfo(city.story(), {.content = fmt::format("【{}】滞留{}：{}。", caravan->Name, city.Name(), why),
                               .info_type = noteTopic::transport,
                               .point = city.point()});
}

}  // namespace

Stock Cargo::goods() const {
  Stock all = produced;
  for (const auto& [good, count] : market) all.add(good, count);
  return all;
}

Cargo planCargo(City city, City partner, Hero leader) {
  Cargo cargo;
  double room = leader ? getHero2ArmyWeight(leader) : 0;
  for (const Lot& lot : findLots(city, partner)) {
    if (lot.count > room) break;
    room -= lot.count;
    (cargo.*lot.source).add(lot.good, lot.count);
    cargo.value += lot.value;
  }
  return cargo;
}

bool isWorthTheWay(const Cargo& cargo, City city) {
  return !cargo.goods().empty() && cargo.value >= getLeastCargoValue(city);
}

double getLeastCargoValue(City city) {
  constexpr double worthTheWay = 20000;
  return isAnyLook(city, {Look::mine, Look::seaMarket, Look::tradeShipPort}) ? 0 : worthTheWay;
}

double getCaravansPerRound(City city) { return byCityLevel(city, {1, 1, 2, 2, 3, 3, 100, 150}, 0); }

double getQuickTripDays(Hero leader, City from, City to) {
  return std::ceil(getDays4Citys(from, to) * (10 - isHaveSkill(leader, heroSkill::speed)) / 10);
}

City getPartner(Army caravan, City city) {
  const ArmyExtra& line = caravan->extra;
  if (line.business_start == city->ID) return city.story().cities[line.business_target];
  return line.business_target == city->ID ? city.story().cities[line.business_start] : City();
}

void refreshBusinessTeam(City city) {
  if (!city.isMatchCityLook(Look::mainCity) || !isCity2Player(city)) return;
  double attempts = getCaravansPerRound(city);
  const bool isNewMonth = city.story().date().isFstRoundOfMonth();
  for (Army caravan : city.story().random.randomSort(getCityArmy2Business(city))) {
    const City partner = getPartner(caravan, city);
    const bool isOwn = partner && partner != city && partner->InfluenceID == city->InfluenceID;
    if (isOwn && attempts <= 0) continue;
    attempts -= isOwn;
    const std::string why = isOwn ? setBusinessTeam(city, partner, caravan) : "往来的另一城已不属我方";
    if (isNewMonth && !why.empty()) reportWaiting(caravan, city, why);
  }
}
