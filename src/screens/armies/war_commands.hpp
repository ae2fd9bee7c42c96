#pragma once
// The commands of war that are given in a city. `refresh` runs whenever one of them has changed something.
#include <functional>

#include "store/records.hpp"

/// The armies that stand in a place: raising, reshaping, sending and disbanding them.
void openCityArmy(City city, std::function<void()> refresh = {});
void openCityArmyGo(City city, std::function<void()> refresh = {});
void openForcedMarch(City city, std::function<void()> refresh = {});
void openCityTraining(City city, std::function<void()> refresh = {});

/// These two tell of a siege or a deterrence instead of opening.
void openSendArmySoldier(City city, std::function<void()> refresh = {});
void openArmyRescue(City city, std::function<void()> refresh = {});
void openCitySoldierDismiss(City city, std::function<void()> refresh = {});
void openEmergencyTreatment(City city, std::function<void()> refresh = {});

void openArmyEncourage(City city, std::function<void()> refresh = {});
void openArmyDisturb(City city, std::function<void()> refresh = {});
void openArmyFakeOrder(City city, std::function<void()> refresh = {});

void openHeroKill(City city, std::function<void()> refresh = {});
/// Tells of armies or debts that stand in the way instead of opening. Afterwards the city is no longer the player's.
void openCityRevoke(City city, std::function<void()> refresh = {});
/// Plunder of a foreign city by an army that stands near it.
void openCityAction(City foreign);
