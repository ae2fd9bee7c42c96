#pragma once
#include <span>

#include "store/rows/city.hpp"

// What the twenty values of a city are called: in layouts and tables, and to the player.
struct CityValueName {
  const char *name, *label;
  CityValue value;
};
std::span<const CityValueName> getValueNames();
// The eight of its government and the twelve of its culture.
std::span<const CityValueName> getGovernanceNames();
std::span<const CityValueName> getCultureNames();
// The label of one of them: "农耕", "民忠".
const char* getValueName(CityValue value);
