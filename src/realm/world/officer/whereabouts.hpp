#pragma once
#include <string>

#include "store/records.hpp"

// Where an officer is, and where he comes from.

// The city that stands for his position: a minor place counts as its parent, or as its area's capital. None on the road.
City getCity2Position(Hero hero);
// The place itself, but a building counts as its city: its owner is whose guest, or prisoner, he is.
City getWhereabouts(Hero hero);
// The main city that stands for his birthplace.
City getCity2Place(Hero hero);
// His birthplace with its district: "颍川·许".
std::string getFullPlace(Hero hero);
// The point of his city, else of his army, else 0, 0.
MapPoint getHeroPosition(Hero hero);

// The army in which he holds a post; the army that drags him along as a captive.
Army isJoinArmy(Hero hero);
Army isPrisoner2Army(Hero hero);
// Either of the two: he is where that army is, and cannot be sent anywhere else.
Army getArmyAround(Hero hero);

// No army drags him along any longer: he is left in the city nearest to it.
void leaveCaptors(Hero hero);
