#pragma once
#include "store/records.hpp"

struct TradingRow;

// The great trading houses. Each keeps an account in its home city.

// The houses at home in this city.
std::vector<const TradingRow*> getCityTrading2City(City city);
// Those at home in the faction's cities.
std::vector<const TradingRow*> getInfluenceTradingCompany(Influence faction);
// The house that does a place's business: the first at home there, else that with the nearest office in a city of its
// faction; null when there is none.
const TradingRow* getCityTradingOffice(City place);
// Whether it is a building through which a faction deals with them.
bool isTradingHouse(City building);

// When a game is opened: every house that has no account yet gets its first million.
void openTradingAccounts(StoryInfo& story);

// A house's money, 0 without an account here; the money of all houses here.
double getCityTradingMoney(City city, Id house);
double getCityTradingTotalMoney(City city);
// Each adds a signed amount; nothing happens without an account here.
void setCityTradingMoney(City city, Id house, double amount);
void setCityTradingOpinion(City city, Id house, double amount);
// The houses forget what they thought of the city's owner.
void clearCityTradingOpinion(City city);

// A house's books, oldest first. They keep the last two years.
std::vector<TradingGain> getCityTradingGain(City city, Id house);
std::vector<TradingTax> getCityTradingTax(City city, Id house);
void setCityTradingGain(City city, Id house, const TradingGain& month);
void setCityTradingTax(City city, Id house, const TradingTax& season);

struct BusinessRecord {  // in the round r the faction bought or sold (t) n pieces of the good g for m, with the house c
  int r = 0;
  Id t, c, g;
  double n = 0, m = 0;
  static void fields(Fields& f);
};
// A faction's last dealings with them, oldest first.
std::vector<BusinessRecord> getInfluenceBusinessRecord(Influence faction);
void addInfluenceBusinessRecord(Influence faction, const BusinessRecord& record);
