#pragma once
#include "realm/affairs/treasury/food_forecast.hpp"
#include "realm/affairs/treasury/forecast.hpp"
#include "realm/throne/steward/advice.hpp"

// What getAdvice() is made of. Who adds a line also says why it must wait: as the order itself would refuse the first
// step of the remedy.
struct Findings {
  Influence faction;
  FoodForecast food = forecastFood(faction);
  double idleMoney = getIdleMoney(faction);
  std::vector<Advice> lines = {};
};

void adviseOnWar(Findings& found);
// Comes after the war: a city that is under attack is not told of its empty walls as well.
void adviseOnAffairs(Findings& found);
void adviseOnPeople(Findings& found);

// Why no men can be sent to hold that city; `tooFew` when there are not enough of them.
std::string whyNoHelp(const Findings& found, City city, const char* tooFew);
