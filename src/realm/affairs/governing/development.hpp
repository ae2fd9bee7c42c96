#pragma once
// How the values of a city's government grow.
#include <string_view>

#include "realm/world/officer/attributes.hpp"
#include "realm/world/offices/office_bonus.hpp"
#include "store/records.hpp"

// One of the seven values that officials can work on; a city's repute is not among them.
struct Sector {
  CityValue value;
  std::string_view word;        // "农业值"
  Attribute attribute, second;  // the work goes by the higher of the two
  Id firstSkill, secondSkill;
  OfficeSlot office;
  Id record;  // the achievement of those who do it
};
// Throws for any other value.
const Sector& getSector(CityValue value);
// Whether all seven are as high as they go.
bool isFullyGoverned(City city);

// What work under this officer brings, before hands and luck are counted.
double getDevelopmentBase(Hero officer, const Sector& sector);
// Raises the value in the city and in its attached places, perhaps with an office's help. Gives the gain with that help.
double developSector(City city, const Sector& sector, double gain);

// Every round: the governor of the player's city sets the officials who have no task to work on its policy.
void cityDevelopmentAction(City city);
// Every season: a lesser place of the player grows by itself.
void cityDevelopmentAction2(City place);
// Every month: a place of the computer recruits and grows, for nothing.
void cityDevelopmentAction3(City city);
// Every month: the computer chooses a main city's policy, which matters once the player takes it.
void refreshCityDevelopment(City city);
