#include "realm/affairs/governing/granaries.hpp"

#include "base/book.hpp"
#include "base/lists.hpp"
#include "realm/world/city/granary.hpp"
#include "realm/world/city/neighbours.hpp"
#include "realm/world/city/place.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/city/transfer.hpp"
#include "store/story.hpp"

namespace {

constexpr double foodPerHeadAndMonth = 0.3;

// What a granary that still holds more than so many days brings its city.
struct Plenty {
  double days, leastRise, riseSpread, money, sharedFood;
};
constexpr Plenty plenties[] = {{600, 2, 3, 3, 0.10}, {400, 1, 2, 2, 0.05}, {200, 0, 0, 1, 0}};

// The value of culture that plenty raises.
CityValue flourishingValue(City city) {
  if (city.isMatchCityLook(Look::port)) return &CityRow::HangHai;
  if (city.isMatchCityLook(Look::pass)) return &CityRow::JunShi;
  return city.story().random.pick(cultureValues);
}

City randomOwnNeighbour(City city) { return city.story().random.pickCentred(getOwnNearMainCity(city)); }

void enjoyPlenty(City city) {
  if (!isAnyLook(city, {Look::greatCity, Look::port, Look::pass})) return;
  const double days = getCityFoodDays(city);
  const Plenty* plenty = std::ranges::find_if(plenties, [&](const Plenty& band) { return days > band.days; });
  if (plenty == std::end(plenties)) return;
  CityRow& row = city.edit();
  if (plenty->leastRise > 0) {
    const CityValue value = flourishingValue(city);
    const double luck = city.story().random.unit();
    row.*value += roundHalfUp(plenty->leastRise + plenty->riseSpread * luck);
  }
  row.extra.money += std::ceil(plenty->money * getMathSQRT(row.People));
  const double gift = std::floor(plenty->sharedFood * row.extra.food);
  if (gift <= 0) return;
  if (const City neighbour = randomOwnNeighbour(city)) transfer(row.extra.food, neighbour.edit().extra.food, gift);
}

void starve(City city) {
  const double share = 0.02 + 0.03 * city.story().random.unit();
  city.People(std::max(1.0, city->People - std::ceil(city->People * share)));
}

// Relief for a city with nothing left. It is measured by a neighbour's wealth, but costs the neighbour nothing.
void relieve(City city, Amount CityExtra::*store) {
  if (city->extra.*store > 0) return;
  if (const City neighbour = randomOwnNeighbour(city))
    city.edit().extra.*store = std::floor(0.1 * (neighbour->extra.*store));
}

constexpr double surplusAboveDays = 400;

// Grain comes into the office from the city, and its price goes the other way; or the reverse, when it is negative.
void exchange(City office, City city, double grain, double price, GranaryRecord& record) {
  const double money = std::copysign(std::ceil(std::abs(grain) / price), grain);
  office.edit().extra.influence_food += grain;
  office.edit().extra.influence_money -= money;
  city.edit().extra.food -= grain;
  city.edit().extra.money += money;
  record.f += grain;
  record.m -= money;
}

}  // namespace

void refreshCityFood2People(City city) {
  if (!isCity2Player(city) || !city.isMatchCityLook(Look::mainCity)) return;
  const double ration = std::min<double>(city->extra.food, std::ceil(city->People * foodPerHeadAndMonth));
  if (ration > 0) {
    city.edit().extra.food -= ration;
    enjoyPlenty(city);
  } else {
    starve(city);
  }
  relieve(city, &CityExtra::money);
  relieve(city, &CityExtra::food);
}

void refreshAllocateFood(City storeHouse) {
  if (!storeHouse.isMatchCityLook(Look::postHouse) || storeHouse->extra.allocate_food_days < 1) return;
  const double days = std::trunc(storeHouse->extra.allocate_food_days);
  std::vector<City> donors;
  std::vector<City> receivers;
  for (City city : getOwnNearMainCity(storeHouse)) (getCityFoodDays(city) >= days ? donors : receivers).push_back(city);
  if (receivers.empty()) return;

  double pool = 0;
  for (City donor : donors) {
    const double spare = std::max(0.0, donor->extra.food - getFood2Days(donor, days));
    donor.edit().extra.food -= spare;
    pool += spare;
  }
  const std::vector<double> shares = shareOut(pool, receivers.size());
  for (std::size_t i = 0; i < receivers.size(); ++i) receivers[i].edit().extra.food += shares[i];
}

void refreshCityCapacityAction(City office) {
  if (!office.isMatchCityLook(Look::granaryOffice) || !isCity2Influence(office)) return;
  const std::vector<City> served = getAreaCity2CityCapacity(office);
  const std::vector<City> hungry = filtered(served, [](City city) { return getCityFoodDays(city) < hungryBelowDays; });
  const double price = std::max<double>(1, office.influence()->FoodPrice);  // grain for one coin
  const double budget = std::floor(0.5 * office->extra.influence_money);
  double forSale = std::floor(0.3 * office->extra.influence_food);
  GranaryRecord record{.r = office.story().round(), .t = GranaryRecord::trade};
  bool hasTraded = false;

  for (City city : served) {
    const double unspent = budget + record.m;
    const double grain = std::min(unspent * price, getFood2Days(city, getCityFoodDays(city) - surplusAboveDays));
    if (grain <= 0) continue;
    exchange(office, city, grain, price, record);
    hasTraded = true;
  }
  for (City city : hungry) {
    const double lacking = getFood2Days(city, hungryBelowDays - getCityFoodDays(city));
    const double grain = std::min({forSale, lacking, std::floor(city->extra.money) * price});
    if (grain <= 0) continue;
    exchange(office, city, -grain, price, record);
    forSale -= grain;
    hasTraded = true;
  }
  if (!hasTraded) return;
  record.rf = office->extra.influence_food;
  record.rm = office->extra.influence_money;
  setCityFoodCapacityRecord(office, record);
}

void setCityFoodCapacityRecord(City office, const GranaryRecord& record) {
  constexpr std::size_t longestBook = 600;  // fifty years of monthly trade
  enter(office.edit().extra.city_capacity_record, record, longestBook);
}
