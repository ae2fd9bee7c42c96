#include "realm/world/goods/stocks.hpp"

#include <cmath>

#include "base/lists.hpp"
#include "realm/world/goods/lines.hpp"
#include "realm/world/goods/speciality.hpp"
#include "store/story.hpp"

namespace {

void addWhole(Stock& stock, Id good, double amount) {
  if (std::isfinite(amount)) stock.add(good, std::trunc(amount));
}

double worthOfStock(City city, double SpecialityRow::*price) {
  double worth = 0;
  for (const auto& [name, count] : getCitySpeciality(city))
    if (count > 0) worth += city.story().reference.city_speciality[name].*price * count;
  return worth;
}

}  // namespace

double countPieces(const Stock& goods) {
  double pieces = 0;
  for (const auto& [good, count] : goods) pieces += count;
  return pieces;
}

const Stock& getCitySpeciality(City city) { return city->goods.speciality; }

double getCitySpecialityCount2Name(City city, Id good) { return getCitySpeciality(city).count(good); }

bool isHaveCitySpeciality(City city, Id good) { return getCitySpecialityCount2Name(city, good) > 0; }

void setCitySpeciality2Name(City city, Id good, double amount) { addWhole(city.edit().goods.speciality, good, amount); }

double getRoomInStock(City city, Id good) {
  constexpr double largestStock = 99999;
  return std::max(0.0, largestStock - getCitySpecialityCount2Name(city, good));
}

double growStock(City city, Id good, double gain) {
  const double grown = std::min(gain, getRoomInStock(city, good));
  setCitySpeciality2Name(city, good, grown);
  return grown;
}

void clearCitySpeciality(City city) { city.edit().goods.speciality = {}; }

void receiveGoods(City city, const Stock& goods) {
  for (const auto& [good, count] : goods)
    if (count > 0) setCitySpeciality2Name(city, good, std::min(count, Count::high));
}

Stock getCitySpeciality2Style(City city, const std::vector<Id>& styles) {
  Stock chosen;
  for (const auto& [name, count] : getCitySpeciality(city)) {
    const Speciality good = getSpeciality(city.story(), name);
    if (good && (styles.empty() || contains(styles, good->StyleID))) chosen.add(name, count);
  }
  return chosen;
}

double getCitySpecialityCount2Style(City city, const std::vector<Id>& styles) {
  double sum = 0;
  for (const auto& [name, count] : getCitySpeciality2Style(city, styles)) sum += count;
  return sum;
}

const Stock& getCityStore(City city) { return city->goods.store; }

double getCityStoreCount2Name(City city, Id good) { return getCityStore(city).count(good); }

void setCityStore2Name(City city, Id good, double amount) { addWhole(city.edit().goods.store, good, amount); }

double getCitySpeciality2BuyValue(City city) { return worthOfStock(city, &SpecialityRow::Buy); }

double getCitySpeciality2SellValue(City city) { return worthOfStock(city, &SpecialityRow::Sell); }

double getCitySpecialityValue2Business(City city) {
  return sumOf(getCitySpeciality2Business(city),
               [&](Speciality good) { return good->Sell * getCitySpecialityCount2Name(city, good->Name); });
}
