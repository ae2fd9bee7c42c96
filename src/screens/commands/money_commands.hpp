#pragma once
// The commands on money, grain and goods. Each says itself why it cannot be given.
#include "store/records.hpp"
#include "toolkit/global/played_game.hpp"

void openBuyInfluenceFood(City city, PlayedGame game);
void openSellInfluenceFood(City city, PlayedGame game);
void openCityDebit2Coin(City city, PlayedGame game);
void openCityCredit2Coin(City city, PlayedGame game);
void openCityAutoBusiness(City city, PlayedGame game);
void openMinting(City city, PlayedGame game);
// Goods between a capital and a town of its area; without a town, from the city to any own main city.
void openCityAction2Speciality(City city, City town, PlayedGame game);
void openCityAction2Attached(City city, City town, PlayedGame game);
