#pragma once
#include <span>
#include <string_view>

#include "store/records.hpp"

// The charts of ocean routes that a faction holds, faction->extra.ocean_block.

// A far land that an ocean route leads to.
struct OceanDestination {
  Id route;
  std::string_view name;
  double people, day, economy;  // day: the length of the voyage
  std::vector<Id> speciality;
};
// Not every route has one.
std::span<const OceanDestination> OCEAN_BLOCK_CITY();

// The player, who has just taken this city, finds one chart that is kept there and that he lacks.
void addOceanCity(Influence faction, City city);
