#include "realm/affairs/trade/trading_house.hpp"

#include "base/book.hpp"
#include "base/id_list.hpp"
#include "base/lists.hpp"
#include "realm/world/city/attached.hpp"
#include "realm/world/faction/faction.hpp"
#include "store/story.hpp"
#include "store/whole_json.hpp"

void BusinessRecord::fields(Fields& f) {
  using Self = BusinessRecord;
  F(r), F(t), F(c, "city_trading"), F(g), F(n), F(m);
}

namespace {

constexpr double foundingCapital = 1000000;
constexpr std::size_t monthsKept = 24, seasonsKept = 8, dealingsKept = 100;

template <class Entry> std::vector<Entry> readBook(const Map<std::vector<Entry>>& books, Id house) {
  return books.find(house) ? *books.find(house) : std::vector<Entry>();
}

double read(City city, Id house, Mark TradingCompany::*figure) {
  const TradingCompany* account = city->extra.trading_company.find(house);
  return account ? +(account->*figure) : 0;
}

void add(City city, Id house, Mark TradingCompany::*figure, double amount) {
  if (city->extra.trading_company.find(house)) city.edit().extra.trading_company[house].*figure += amount;
}

// The houses that have an office in this city.
std::vector<const TradingRow*> getCityTrading2Office(City city) {
  return city.story().reference.city_trading.where(
      [city](const TradingRow& house) { return contains(house.Office, city->ID); });
}

// The house with the nearest office in a city of this place's faction.
const TradingRow* getNearestCityTrading2Office(City place) {
  if (!place.influence()) return nullptr;
  const MapPoint here = getMainCity(place).point();
  const TradingRow* nearest = nullptr;
  double shortest = 0;
  for (City city : getInfluenceCity(place.influence(), Look::mainCity)) {
    const double way = distance(here, city.point());
    if (nearest && way >= shortest) continue;
    if (const auto houses = getCityTrading2Office(city); !houses.empty()) {
      nearest = houses.front();
      shortest = way;
    }
  }
  return nearest;
}

}  // namespace

std::vector<const TradingRow*> getCityTrading2City(City city) {
  std::vector<const TradingRow*> houses;
  for (const TradingRow& house : city.story().reference.city_trading)
    if (house.CityID == city->ID) houses.push_back(&house);
  return houses;
}

std::vector<const TradingRow*> getInfluenceTradingCompany(Influence faction) {
  const StoryInfo& story = faction.story();
  return story.reference.city_trading.where(
      [&](const TradingRow& house) { return faction && story.cities[house.CityID].influence() == faction; });
}

const TradingRow* getCityTradingOffice(City place) {
  for (City seat : {place, getMainCity(place)})
    if (const auto houses = getCityTrading2City(seat); !houses.empty()) return houses.front();
  return getNearestCityTrading2Office(place);
}

bool isTradingHouse(City building) {
  static const std::vector<Id> looks = splitIds(
      "L2279,L2374,L2375,L2376,L2377,L2378,L2379,L2380,L2381,L2418,L2419,L2439,L2440,L2442,L2448,L2449,L2458,L2463,"
      "L2464,L2465,L2466,L2467");
  return contains(looks, building->LookID);
}

void openTradingAccounts(StoryInfo& story) {
  for (const TradingRow& house : story.reference.city_trading) {
    const City home = story.cities[house.CityID];
    if (home && !home->extra.trading_company.find(house.ID))
      home.edit().extra.trading_company[house.ID].money = foundingCapital;
  }
}

double getCityTradingMoney(City city, Id house) { return read(city, house, &TradingCompany::money); }

double getCityTradingTotalMoney(City city) {
  double money = 0;
  for (const auto& [house, account] : city->extra.trading_company) money += account.money;
  return money;
}

void setCityTradingMoney(City city, Id house, double amount) { add(city, house, &TradingCompany::money, amount); }

void setCityTradingOpinion(City city, Id house, double amount) { add(city, house, &TradingCompany::opinion, amount); }

void clearCityTradingOpinion(City city) {
  for (const auto& [house, account] : city->extra.trading_company) setCityTradingOpinion(city, house, -account.opinion);
}

std::vector<TradingGain> getCityTradingGain(City city, Id house) {
  return readBook(city->extra.city_trading_gain, house);
}

std::vector<TradingTax> getCityTradingTax(City city, Id house) { return readBook(city->extra.city_trading_tax, house); }

void setCityTradingGain(City city, Id house, const TradingGain& month) {
  enter(city.edit().extra.city_trading_gain[house], month, monthsKept);
}

void setCityTradingTax(City city, Id house, const TradingTax& season) {
  enter(city.edit().extra.city_trading_tax[house], season, seasonsKept);
}

std::vector<BusinessRecord> getInfluenceBusinessRecord(Influence faction) {
  return decodeWhole<std::vector<BusinessRecord>>(faction->extra.influence_business_record);
}

void addInfluenceBusinessRecord(Influence faction, const BusinessRecord& record) {
  std::vector<BusinessRecord> book = getInfluenceBusinessRecord(faction);
  enter(book, record, dealingsKept);
  faction.edit().extra.influence_business_record = encodeWhole(book);
}
