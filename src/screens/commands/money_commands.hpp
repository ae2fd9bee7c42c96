#pragma once
// The commands on money, grain and goods. Each says itself why it cannot be given.
#include "screens/map/played_game.hpp"
#include "store/records.hpp"

void openBuyInfluenceFood(City city, PlayedGame game);
void openSellInfluenceFood(City city, PlayedGame game);
void openCityDebit2Coin(City city, PlayedGame game);
void openCityCredit2Coin(City city, PlayedGame game);
void openCityAutoBusiness(City city, PlayedGame game);
void openPurchaseOf(Id good, City city, PlayedGame game, double countARound = 100);
void openMinting(City city, PlayedGame game);
void openCommonMinting(const std::vector<City>& cities, PlayedGame game);
// Goods between a capital and a town of its area; without a town, from the city to any own main city.
void openCityAction2Speciality(City city, City town, PlayedGame game);
void openCityAction2Attached(City city, City town, PlayedGame game);
