#include "realm/world/officer/estates.hpp"

#include "store/story.hpp"

namespace {

double total(Hero hero, Count Estate::*figure) {
  double sum = 0;
  for (const auto& [city, estate] : hero->extra.city) sum += estate.*figure;
  return sum;
}

void clear(Hero hero, Count Estate::*figure) {
  for (const auto& [city, estate] : hero->extra.city) addHero2CityExtraContent(hero, figure, city, 0);
}

}  // namespace

Estate getHero2CityExtraContent(Hero hero, Id city) {
  const Estate* estate = hero->extra.city->find(city);
  return estate ? *estate : Estate{};
}

void addHero2CityExtraContent(Hero hero, Count Estate::*figure, Id city, double value) {
  if (city) hero.editEstate(city).*figure = value;
}

void addToEstate(Hero hero, Count Estate::*figure, Id city, double amount) {
  addHero2CityExtraContent(hero, figure, city, getHero2CityExtraContent(hero, city).*figure + amount);
}

std::vector<City> getCity2HeroProperty(Hero hero) {
  std::vector<City> cities;
  for (const auto& [id, estate] : hero->extra.city)
    if (const City city = hero.story().cities[id]) cities.push_back(city);
  return cities;
}

void addExtraContent2NewHero(Hero hero, Id city) {
  if (!city) return;
  Estate& estate = hero.editEstate(city);
  estate.money += 10;
  estate.house += 1;
  estate.people += 3;
}

double getHeroMoney(Hero hero) { return total(hero, &Estate::money); }
double getHeroArea(Hero hero) { return total(hero, &Estate::area); }
double getHeroServant(Hero hero) { return total(hero, &Estate::servant); }

void clearHeroMoney(Hero hero) { clear(hero, &Estate::money); }

void clearHeroArea(Hero hero) {
  for (City city : getCity2HeroProperty(hero)) city.edit().Area += getHero2CityExtraContent(hero, city->ID).area;
  clear(hero, &Estate::area);
}

void clearHeroServant(Hero hero) {
  for (City city : getCity2HeroProperty(hero))
    city.People(city->People + getHero2CityExtraContent(hero, city->ID).servant);
  clear(hero, &Estate::servant);
}
