#pragma once
// The commands that govern a place. Each says itself why it cannot be given.
#include "realm/throne/city/developing.hpp"
#include "store/records.hpp"
#include "toolkit/global/played_game.hpp"

constexpr int helpOnAffairs = 195;

void openCityManage(City place, CityManage::Kind kind, PlayedGame game);
void openCityLeader(City city, PlayedGame game);
void openCityTax(City city, PlayedGame game);
// The same for many places at once.
void openCommonTax(const std::vector<City>& cities, PlayedGame game);
void openCommonPolicy(const std::vector<City>& cities, PlayedGame game);
void openCityConstruction(City place, PlayedGame game);
void openCityInvestment(City city, PlayedGame game);
void openInfluenceResource2Working(City place, PlayedGame game);
void openCityEngineering(City city, PlayedGame game);
void openCityDepartment(City city, PlayedGame game);
void openCityImmigrant(City city, PlayedGame game);
void openCityTechnology(City city, PlayedGame game);
void openArmyRecruit(City city, PlayedGame game);
