#pragma once
// The tables and details of one place, whoever holds it.
#include "store/records.hpp"

// All its figures; the second has the years too.
void openCityDetails(City city);
void openCityData(City city);
// Who lives there and on what land, and its culture.
void openCityCivilization(City city);
// What the next level asks.
void openCityLevel(City city);

void openCityBattleProperty(City city);
// The armies and cities that could come to its relief.
void openArmySupport(City city);
void openNearCity(City city);
void openArmyStyleDetails(const StoryInfo& story, Id style);

// Its market, and its own stock.
void openCityStoreDetails(City city);
void openCitySpecialityDetails(City city);
// One standing order of shipments.
void openCityTransportDetails(Action line);
