#pragma once
// What a command of war can be aimed at from a city, the nearest first.
#include "store/records.hpp"

// The other places of its faction that troops can enter; the main cities come before all others.
std::vector<City> getOwnQuarters(City city);
// Whether the other is one of them.
bool isOwnQuarters(City city, City other);
// Its faction's battle armies on the map, dug in or not.
std::vector<Army> getOwnFieldArmies(City city);
inline constexpr const char* noFieldArmy = "我方没有部队在外。";
// The armies that its faction can see and may attack.
std::vector<Army> getHostileArmies(City city);

// The days of troops that go unseen, as the crow flies.
int getUnseenMarchDays(MapPoint from, MapPoint to);
