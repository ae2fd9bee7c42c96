#pragma once
#include <span>
#include <string_view>

#include "store/records.hpp"

// The buildings of a city fall into fourteen styles, each of which stands for one value of culture.

struct BuildingStyle {
  Id code;
  CityValue value;
  std::vector<int> looks;  // the numbers of its looks: 108 for L108
};

std::span<const BuildingStyle> getAllCityBuildingStyle2Type();
// The style of a building, the first where its look has two; null when it has none.
const BuildingStyle* getCityBuildingStyle2Type(City building);
