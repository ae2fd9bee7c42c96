#pragma once
#include <initializer_list>
#include <string>
#include <vector>

#include "store/records.hpp"

// A faction: its treasury, its head, and who and what belongs to it.

bool isInfluence2Player(Influence faction);

// Every gain and every spending: the sum is rounded up and never falls below 0, so test the stock before spending.
void setMoney(Influence faction, double amount);
void setFood(Influence faction, double amount);

// The emperor tied to the faction: its ruler at the highest rank, else a deposed one who stays in one of its cities.
Hero getKing(Influence faction);
// The city where the ruler stands, while the faction holds it.
City getCapital(Influence faction);

// Its places of every kind, or those of one look group.
std::vector<City> getInfluenceCity(Influence faction);
std::vector<City> getInfluenceCity(Influence faction, Look group);
// Its armies, or those of the given types.
std::vector<Army> getInfluenceArmy(Influence faction);
std::vector<Army> getInfluenceArmy(Influence faction, std::initializer_list<Id> types);
// Its shown, living, adult officers, the ruler and those held captive among them.
std::vector<Hero> getInfluenceHero(Influence faction);
bool hasInfluenceHero(Influence faction);
// Those of them who are in no prison.
std::vector<Hero> getFreeOfficers(Influence faction);
// Its candidates for the examinations; the prisoners that it holds; the free people in its cities.
std::vector<Hero> getInfluenceHero2Examination(Influence faction);
std::vector<Hero> getInfluencePrisoner(Influence faction);
std::vector<Hero> getInfluenceSimpleHero(Influence faction);
// The ruler's spouses, father, siblings by the father, mother and children.
std::vector<Hero> getLeaderFamily(Influence faction);
// The treasures that it owns.
std::vector<Item> getInfluenceItem(Influence faction);

// A random city that can be entered, a main city if it has any: where people go when no better place is at hand.
City getInfluenceTargetCity(Influence faction, Id except = {});
// Its capital, or without one such a city.
City getSeatOrAnyCity(Influence faction);
