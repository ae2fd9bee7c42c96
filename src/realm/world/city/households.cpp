#include "realm/world/city/households.hpp"

#include <algorithm>
#include <cmath>

#include "realm/world/city/place.hpp"
#include "realm/world/city/region.hpp"
#include "realm/world/officer/age.hpp"
#include "realm/world/officer/estates.hpp"
#include "store/story.hpp"

namespace {

// The share of the people that a harvest beyond their needs frees from the fields.
double freedFromFields(City city) { return std::max(0.0, (city->extra.per_food - 2) * 0.0005); }

double headCount(double people) { return std::max(0.0, std::ceil(people)); }

}  // namespace

double getCityFarmer(City city) {
  const CityExtra& extra = city->extra;
  const double pull = city->NongYe + 1.2 * city->NongGeng + 0.4 * city->XuMu + getMathPow(city->Area, 1.0 / 3) -
                      getMathSQRT(extra.boom);
  return headCount(city->People * (0.5 - freedFromFields(city)) * (1 + pull * 0.0001) - 2 * extra.household_farm -
                   6 * extra.household_big);
}

double getCityWorker(City city) {
  const CityExtra& extra = city->extra;
  const double pull = city->GongYe + 0.4 * city->ShangYe + city->GongYi + 0.6 * city->JianZhu + 0.4 * city->YiShu +
                      getMathSQRT(extra.boom);
  return headCount(city->People * (0.12 + 0.6 * freedFromFields(city)) * (1 + pull * 0.0002) +
                   3 * extra.household_farm);
}

double getCityBusinessMan(City city) {
  const CityExtra& extra = city->extra;
  const double pull = 0.6 * city->GongYe + city->ShangYe + 0.3 * city->GongYi + 0.4 * city->JianZhu +
                      0.6 * city->YiShu + 0.6 * city->KaiHua + 0.8 * city->HangHai + 0.5 * city->ZhiAn +
                      0.6 * city->MinSheng + 5 * getMathSQRT(extra.boom);
  return headCount(city->People * (0.06 + 0.3 * freedFromFields(city)) * (1 + pull * 0.0001) +
                   10 * extra.household_big);
}

double getHouseHold2Offical(City city) {
  if (!city.isMatchCityLook(Look::mainCity)) return 0;
  double people = 0;
  for (Hero hero : city.story().estateHeroes.view(city->ID))
    if (isBorn(hero)) people += getHero2CityExtraContent(hero, city->ID).people;
  return people;
}

double getOfficalField(City city) {
  const CityExtra& extra = city->extra;
  return std::trunc(std::max(0.0, city->Area - extra.private_fields - extra.hire_fields - extra.employ_fields));
}

double getFieldPrice(City city) {
  constexpr double cheapest = 0.01;
  if (!isCity2Influence(city) || city->FoodPrice <= 0 || city->People <= 0) return 0;
  const CityExtra& extra = city->extra;
  const double harvests = getCityRipe(city);
  const double husbandry = 0.5 * city->NongGeng + 0.5 * city->XuMu + city->NongYe + 0.2 * city->XueShu +
                           0.1 * city->ZongJiao + 0.3 * city->MinZhong + 0.2 * city->ZhiAn;
  const double yield = extra.earth * husbandry * 0.1 * (1 - 0.15 * harvests) * harvests;
  const double buyers = 1 + (extra.household_big + extra.household_farm) / city->People;
  const double price = yield * (city->People / city->Area) * buyers / city->FoodPrice * 0.1;
  return roundTo(std::max(cheapest, price), 2);
}
