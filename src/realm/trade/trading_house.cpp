#include "realm/trade/trading_house.hpp"

#include "store/story.hpp"

namespace {

constexpr double foundingCapital = 1000000;

double read(City city, Id house, Mark TradingCompany::*figure) {
  const TradingCompany* account = city->extra.trading_company.find(house);
  return account ? +(account->*figure) : 0;
}

void add(City city, Id house, Mark TradingCompany::*figure, double amount) {
  if (city->extra.trading_company.find(house)) city.edit().extra.trading_company[house].*figure += amount;
}

}  // namespace

std::vector<const TradingRow*> getCityTrading2City(City city) {
  std::vector<const TradingRow*> houses;
  for (const TradingRow& house : city.story().reference.city_trading)
    if (house.CityID == city->ID) houses.push_back(&house);
  return houses;
}

void openTradingAccounts(StoryInfo& story) {
  for (const TradingRow& house : story.reference.city_trading) {
    const City home = story.cities[house.CityID];
    if (home && !home->extra.trading_company.find(house.ID))
      home.edit().extra.trading_company[house.ID].money = foundingCapital;
  }
}

double getCityTradingMoney(City city, Id house) { return read(city, house, &TradingCompany::money); }

double getCityTradingOpinion(City city, Id house) { return read(city, house, &TradingCompany::opinion); }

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
