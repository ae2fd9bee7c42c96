#pragma once
// The commands on money, grain and goods. Each says itself why it cannot be given.
#include "screens/orders/refresh.hpp"
#include "store/records.hpp"

void openBuyInfluenceFood(City city, Refresh refresh = {});
void openSellInfluenceFood(City city, Refresh refresh = {});
void openCityDebit2Coin(City city, Refresh refresh = {});
void openCityCredit2Coin(City city, Refresh refresh = {});
void openCityAutoBusiness(City city, Refresh refresh = {});
void openMinting(City city);
// Goods between a capital and a town of its area; without a town, from the city to any own main city.
void openCityAction2Speciality(City city, City town, Refresh refresh = {});
void openCityAction2Attached(City city, City town, Refresh refresh = {});
