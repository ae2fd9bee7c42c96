#pragma once
// The commands that govern a place. Each says itself why it cannot be given.
#include "screens/orders/refresh.hpp"
#include "store/records.hpp"

constexpr int helpOnAffairs = 195;

// `kind`: 1 farming, 2 new fields, 3 industry, 4 walls, 5 order, 6 livelihood, 7 loyalty, 8 commerce.
void openCityManage(City place, int kind, Refresh refresh = {});
void openCityLeader(City city, Refresh refresh = {});
void openCityTax(City city, Refresh refresh = {});
void openCityConstruction(City place, Refresh refresh = {});
void openCityInvestment(City city, Refresh refresh = {});
void openInfluenceResource2Working(City place, Refresh refresh = {});
void openCityEngineering(City city, Refresh refresh = {});
void openCityDepartment(City city, Refresh refresh = {});
void openCityImmigrant(City city, Refresh refresh = {});
void openCityTechnology(City city, Refresh refresh = {});
void openArmyRecruit(City city, Refresh refresh = {});
