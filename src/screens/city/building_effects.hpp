#pragma once
// What a kind of building brings and takes, in words.
#include <string>
#include <vector>

#include "store/records.hpp"

// "税收 +10%", "出产 粟米、小麦".
std::vector<std::string> getBuildingBenefits(const StoryInfo& story, Id look);

struct BuildingDemand {
  std::string name, asked, held;
  bool isMet = true;
  Id good = {};
};
// Level and people where the city lacks them, then money and goods.
std::vector<BuildingDemand> getBuildingDemands(City city, Id look);
// The same in one rich line, in which what is lacking stands out; then who makes that.
std::string describeDemands(City city, Id look);
