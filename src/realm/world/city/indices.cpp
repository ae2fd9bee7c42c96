#include "realm/world/city/indices.hpp"

#include <algorithm>
#include <cmath>

#include "base/lists.hpp"
#include "realm/world/city/harvest.hpp"
#include "realm/world/city/residents.hpp"
#include "realm/world/goods/stocks.hpp"
#include "realm/world/officer/identity.hpp"

double getCitySize(City city) {
  double commoners = 0;
  double officers = 0;
  for (Hero hero : getCityHero(city)) {
    if (isSimple(hero)) commoners += 1;
    else if (isOneOf(hero->IdentityID, {HeroIdentity::official, HeroIdentity::ruler, HeroIdentity::consort}))
      officers += 1;
  }
  return std::floor(city->People * 0.0001 + city->ChengFang * 0.1 + city->JianZhu * 0.05 + commoners * 0.1 + officers +
                    getMathSQRT(city->Area * 0.001) + city->NormalSoldier * 0.001);
}

double getCityFighting(City city) {
  constexpr double smallestFightingCity = 10000;
  if (city->People < smallestFightingCity) return 0;
  return std::floor(city->People * 0.0001 + city->ArmyCount * 0.005 + countOfficials(city).all + city->JunShi * 0.1 +
                    city->WuQi * 0.1 + city->ChengFang * 0.2 + city->NormalSoldier * 0.001 + city->YiShu * 0.05 +
                    1000 * city->NormalSoldier / (city->People + 1));
}

double getCityEconomy(City city) {
  const double food = getMathSQRT(getCityPerFoodForPeople(city) / std::max<double>(1, city->FoodPrice));
  return roundHalfUp(city->People * 0.0001 + city->NongYe * 0.1 + city->GongYe * 0.1 + city->ShangYe * 0.1 +
                     city->HangHai * 0.05 + city->MinSheng * 0.05 + city->ZhiAn * 0.05 +
                     getCitySpeciality2BuyValue(city) * 0.00001 + food);
}

double getCityCulture(City city) {
  const double ofTheMind = city->XueShu + city->YiShu + city->ZongJiao + city->KaiHua;
  const double ofTheHands = city->NongGeng + city->XuMu + city->GongYi + city->WuQi;
  return roundHalfUp(city.CultureValue() * 0.1 + city->MinZhong * 0.1 + city->ShengYu * 0.1 +
                     1000 * ofTheMind / (ofTheHands + 1));
}
