#pragma once
// The commands of war that are given in a city.
#include "screens/orders/refresh.hpp"
#include "store/records.hpp"

// The armies that stand in a place: raising, reshaping, sending and disbanding them.
void openCityArmy(City city, Refresh refresh = {});
// Once armies have set out, all windows close and the map shows them. At first all are chosen, or those given.
void openCityArmyGo(City city, Refresh refresh = {});
void openMarch(City city, std::vector<Army> chosen, Refresh refresh = {});
// The same against a foe's city, for the armies that stand ready nearest to it; tells when there are none.
void openMarchAgainst(City foe);
bool canMarchAgainst(City place);
void openForcedMarch(City city, Refresh refresh = {});
void openCityTraining(City city, Refresh refresh = {});

// These two tell of a siege or a deterrence instead of opening.
void openSendArmySoldier(City city, Refresh refresh = {});
void openArmyRescue(City city, Refresh refresh = {});
void openCitySoldierDismiss(City city, Refresh refresh = {});
void openEmergencyTreatment(City city, Refresh refresh = {});

void openArmyEncourage(City city, Refresh refresh = {});
void openArmyDisturb(City city, Refresh refresh = {});
void openArmyFakeOrder(City city, Refresh refresh = {});

void openHeroKill(City city, Refresh refresh = {});
// Tells of armies or debts that stand in the way instead of opening. Afterwards the city is no longer the player's.
void openCityRevoke(City city, Refresh refresh = {});
// Plunder of a foreign city by an army that stands near it.
void openCityAction(City foreign);
