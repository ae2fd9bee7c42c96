#pragma once
#include <vector>

#include "store/records.hpp"

// What an officer's household owns in the cities.

// His estate in the city; an empty one when he has none.
Estate getHero2CityExtraContent(Hero hero, Id city);
// Sets one of its figures, not below 0: addHero2CityExtraContent(hero, &Estate::money, city, 50).
void addHero2CityExtraContent(Hero hero, Count Estate::*figure, Id city, double value);
// Adds to it instead.
void addToEstate(Hero hero, Count Estate::*figure, Id city, double amount);
// The cities in which he has an estate.
std::vector<City> getCity2HeroProperty(Hero hero);
// Founds the household of a new officer: a house, three people, a little money.
void addExtraContent2NewHero(Hero hero, Id city);

// The totals over all his estates.
double getHeroMoney(Hero hero);
double getHeroArea(Hero hero);
double getHeroServant(Hero hero);

// Confiscation. Land and servants go back to their cities; the money is the caller's to pass on.
void clearHeroMoney(Hero hero);
void clearHeroArea(Hero hero);
void clearHeroServant(Hero hero);
