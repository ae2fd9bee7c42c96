#pragma once
// What a kind of building brings and takes, in words. All are rich.
#include <string>
#include <vector>

#include "store/records.hpp"

/// "税收 +10%", "出产 粟米、小麦".
std::vector<std::string> getBuildingBenefits(const StoryInfo& story, Id look);
/// Level, people, money and goods; what the city or its faction lacks stands out.
std::vector<std::string> getBuildingDemands(City city, Id look);
/// The goods alone.
std::vector<std::string> getBuildingGoods(City city, Id look, const Stock& held);
