#pragma once
#include "store/records.hpp"

// The army reaches a city. In its own a battle army stays and a caravan trades; every other kind hands over its men
// and ends. The army may be gone afterwards, and its faction with it.
void setArmyInside(Army army, City city);

// The army and its officers stand in the city from now on, without orders; nothing else happens.
void stationArmy(Army army, City city);
