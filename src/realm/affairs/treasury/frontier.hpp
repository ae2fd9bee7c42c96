#pragma once
#include "store/records.hpp"

// The northern frontier. All of it is for the player's faction alone, and only when it is of the central culture.

// Every season: the tolls of the express ways, the border markets under the great wall. What each would bring now.
void refreshExpressWayTax(Influence faction);
void refreshBorderCityTax(Influence faction);
double getExpressWayTax(Influence faction);
double getBorderCityTax(Influence faction);
// Every season: people move to and from the steppe.
void refreshAccommodatePeople(Influence faction);
// Every year: wall and ways are kept up. What that costs goes to the faction's own cities.
void refreshMaintenanceFee(Influence faction);
double getMaintenanceFee(Influence faction);
// What the wall alone takes of it, or a way of so many days, when all materials must be bought.
double getUpkeepOfTheWall(Influence faction);
double getUpkeepOfAWay(Influence faction, double days);
